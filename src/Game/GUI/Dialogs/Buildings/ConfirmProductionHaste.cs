/*
 * Asks yes or no about paying to end an order, and starts the payment on a yes. Open stores the
 * price and the callbacks, fills in the texts through Init and queues the window; ShowProduct sets
 * the picture in a call of its own. The order can end while the question stands, so a yes asks
 * isRunning once more and then goes either to CheckedPayment or to onNeedless. A no closes the
 * window and calls neither.
 */
namespace VazuZududuv;

/// <summary>Asks whether the running order of a full queue is to be ended for a price.</summary>
public class ConfirmProductionHaste : WindowBehaviour
{
    [Field] EntityImage _product = null!;
    [Field] Label descriptionText = null!;
    [Field] Label valueText = null!;
    [Field] EntityImage valueImage = null!;
    [Field] SceneObject _freeTransform = null!;
    [Field] SceneObject _valueTransform = null!;
    [Field] Button noButton = null!;
    [Field] Button yesButton = null!;

    Guid resource;
    int count;
    string _category = "";
    Func<bool> _isRunning = null!;
    Action onSuccess = null!;
    Action _onNeedless = null!;

    protected override void OnCreated()
    {
        noButton.Init(OnNoClick, addDefaultSound: true);
        yesButton.Init(OnYesClick, addDefaultSound: true);
    }

    /// <param name="isRunning">To end the order still makes room.</param>
    /// <param name="onNeedless">The player said yes, but it no longer did. Nothing was charged.</param>
    public void Open(string category, Guid resource, int count, Func<bool> isRunning, Action onSuccess, Action onNeedless)
    {
        (_category, this.resource, _isRunning, this.onSuccess, _onNeedless) = (category, resource, isRunning, onSuccess, onNeedless);
        // The fields have to be set by now, because Init reads the resource to choose picture,
        // text and button.
        InitAndOpen(count);
    }

    public void InitAndOpen(int count)
    {
        Init(count);
        Enqueue(WindowPriority.OnTop);
    }

    public void Init(int count)
    {
        this.count = count;
        var isHard = resource == Game.Settings.Resources.Hard;
        valueText.Text = Strings.Number(count);
        valueImage.Init(resource);
        (_valueTransform.Active, _freeTransform.Active) = (count > 0, count < 1);
        // Orange marks a real price in hard currency. 5 hard gives orange, while 0 hard or 5 of
        // another resource gives green.
        yesButton.Object.Get<Image>()!.Sprite = isHard && count > 0 ? Game.Settings.Sprites.OrangeButton : Game.Settings.Sprites.GreenButton;
        descriptionText.Text = isHard ? Strings.Get("gui/confirm_production_haste") : Strings.Get("gui/confirm_production_haste_value", ("value", Strings.Name(resource)));
    }

    public void ShowProduct(Guid product) => _product.Init(product);

    public void OnYesClick()
    {
        Close();
        if (_isRunning())
            CheckedPayment.Pay(_category, resource, count, _isRunning, onSuccess);
        else
            _onNeedless();
    }

    public void OnNoClick() => Close();
}
