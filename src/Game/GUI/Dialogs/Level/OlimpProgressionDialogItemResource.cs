namespace VazuZududuv;

/// <summary>One cost of a building that the level asks for: handed over already, or held and needed, with the way to more.</summary>
public class OlimpProgressionDialogItemResource : Behaviour, IGuiBehaviour
{
    [Field] EntityImage entityImage = null!;
    [Field] Button button = null!;
    [Field] SceneObject magnifierIcon = null!;
    [Field] SceneObject doneIcon = null!;
    [Field] Label amountText = null!;

    Entity _entity;
    ResourceMeta _resourceMeta = null!;
    int _index;

    protected override void OnCreated() => button.Init(OnFindButtonClick, addDefaultSound: true);

    /// <param name="entity">The settings of the building.</param>
    /// <param name="index">Its place among the costs of the step.</param>
    public void Initialize(Entity entity, ResourceMeta resourceMeta, int index)
    {
        (_entity, _resourceMeta, _index, Object.Active) = (entity, resourceMeta, index, true);
        Setup();
    }

    public void Setup()
    {
        entityImage.Init(_resourceMeta.Guid);
        amountText.Text = AmountText.Held(Resource.GetValue(_resourceMeta.Guid), _resourceMeta.Count);
        (doneIcon.Active, magnifierIcon.Active, amountText.Object.Parent!.Active) = (false, true, true);
        if (IsDone())
            SetAsDone();
    }

    /// <summary>Without a list of what has been handed over, all of it has, and the work is under way.</summary>
    public bool IsDone() =>
        Game.Olimp.GetHomeWorldEntity(_entity) is { IsNull: false } built && (!built.Match(out UpgradeCompletedGoal paid) || paid.Indexes.Contains(_index));

    public void SetAsDone() => (doneIcon.Active, magnifierIcon.Active, amountText.Object.Parent!.Active) = (true, false, false);

    public void ResetResource() => Object.Active = false;

    public void OnFindButtonClick() => HintsHelper.FindResource(_resourceMeta.Guid, _entity, _resourceMeta.Count);
}
