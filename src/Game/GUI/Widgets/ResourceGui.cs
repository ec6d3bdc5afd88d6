namespace VazuZududuv;

/// <summary>A resource's picture and an amount of it, and perhaps a magnifier that shows where more of it is.</summary>
public class ResourceGui : Behaviour, IGuiBehaviour
{
    /// <summary>How the amount is written. <see cref="Need"/> is red when the player has less, <see cref="No"/> always.</summary>
    public enum Style { None, Need, Add, RemoveWithMinus, Remove, No }

    const string Enough = "#4f9a2a";
    const string Short = "#e0364c";

    [Field] public EntityImage image = null!;
    [Field] public Label text = null!;
    [Field] Button? _magnifierButton;
    [Field] bool _showMagnifier;

    Material? textMaterial;
    Color? textColor;
    Color _textOutline;
    Guid _resource;
    int _count;
    Entity _hintEntity;

    protected override void OnCreated() => _magnifierButton?.Init(OnMagnifierClick, addDefaultSound: true);

    /// <summary>Forgets what an earlier use has left.</summary>
    public void Init()
    {
        if (textColor == null)
            (textMaterial, textColor, _textOutline) = (text.Material, text.Color, text.Outline);
        (text.Material, text.Color, text.Outline) = (textMaterial, textColor.Value, _textOutline);
        _magnifierButton?.Object.Active = _showMagnifier;
        _hintEntity = Entity.Null;
    }

    public void Init(ResourceMeta resource, Style mode) => Init(resource.Guid, resource.Count, mode);

    public void Init(KeyValuePair<Guid, int> resource, Style mode) => Init(resource.Key, resource.Value, mode);

    public void Init(Guid resource, int count, Style mode) =>
        Init(resource, count, Strings.Number(count), mode == Style.Need && !Resource.Has(resource, count) ? Style.No : mode, "");

    /// <param name="mode">Here <see cref="Style.Need"/> doesn't look at what the player has.</param>
    public void Init(Guid resource, int count, string countString, Style mode, string postfix)
    {
        Init();
        (_resource, _count) = (resource, count);
        image.Init(resource);
        image.image.Material = null;
        text.WordWrap = false;
        text.Text = mode switch { Style.Add => "+", Style.RemoveWithMinus => "-", _ => "" } + countString + postfix;
        if (mode is Style.Remove or Style.RemoveWithMinus)
            text.SetStyle(Game.Settings.Fonts.RemoveResource);
        else if (mode == Style.No)
            ShowAsLacking();
    }

    /// <summary>Red can't be read inside a dark outline, so a number that has one gets a white one.</summary>
    void ShowAsLacking()
    {
        text.SetStyle(Game.Settings.Fonts.NoResource);
        text.Outline = Color.White.WithAlpha(_textOutline.A);
    }

    /// <summary>Shows "held/needed", with what is held in green or red.</summary>
    public void InitHeld(Guid resource, int needed)
    {
        var held = Resource.GetValue(resource);
        Init(resource, needed, $"<{(held >= needed ? Enough : Short)}>{Strings.Number(held)}</color>", Style.None, "/" + Strings.Number(needed));
    }

    /// <summary>What the resource is needed for. Every Init forgets it.</summary>
    public void SetHintEntity(Entity entity) => _hintEntity = entity;

    public void OnMagnifierClick() => HintsHelper.FindResource(_resource, _hintEntity, _count);
}
