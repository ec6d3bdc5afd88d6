/*
 * Shows a product's price and passes one yes or no to the caller's callback; buttons, Escape and
 * destruction all end in Tell, which answers once.
 */
namespace Engine;

/// <summary>The store's own question, on a canvas in front of the game. However it goes without a yes, the answer is no.</summary>
public sealed class StoreSheet : Behaviour
{
    [Field] Label _price = null!;
    [Field] Button _yes = null!;
    [Field] Button _no = null!;

    Action<bool>? _answer;

    internal static void Ask(Product product, Action<bool> answer)
    {
        if (Assets.Load<StoreSheet>("Services/StoreSheet.prefab") is not { } template)
        {
            // Without the prefab, Store.InitiatePurchase turns this no into a UserCancelled
            // failure.
            answer(false);
            return;
        }
        var sheet = SceneObject.Copy(template, Stage.Root);
        sheet.Object.Get<Canvas>()!.SortingLayerId = SortingLayer.ToId("UITop");
        (sheet._price.Text, sheet._answer) = (product.PriceText, answer);
        sheet._yes.Clicked += () => sheet.Answer(true);
        sheet._no.Clicked += () => sheet.Answer(false);
    }

    protected override void OnFrame()
    {
        if (Input.WentDown(Key.Escape))
            Answer(false);
    }

    void Answer(bool isYes)
    {
        Tell(isYes);
        Object.Destroy();
    }

    void Tell(bool isYes)
    {
        var answer = _answer;
        // Cleared before the call, so that the no from OnDestroyed can't follow a yes.
        _answer = null;
        answer?.Invoke(isYes);
    }

    /// <summary>
    /// A sheet destroyed from elsewhere still answers; otherwise the purchase would get no reply.
    /// </summary>
    protected override void OnDestroyed() => Tell(false);
}
