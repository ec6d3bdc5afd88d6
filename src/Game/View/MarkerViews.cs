namespace VazuZududuv;

/// <summary>The place of a template that stands for the whole of it.</summary>
public sealed class PivotView : Behaviour;

/// <summary>Marks a part of a template whose pictures are ordered among themselves.</summary>
public sealed class RendererSorter : Behaviour;

/// <summary>A shadow. At its fullest it still lets half of the ground through.</summary>
public sealed class ShadowView : Behaviour
{
    SpriteRenderer? _renderer;

    protected override void OnCreated() => _renderer = Object.GetInChildren<SpriteRenderer>(includeInactive: true);

    public float Alpha
    {
        get => (_renderer?.Color.A ?? 0) * 2;
        set
        {
            if (_renderer != null)
                Utils.SetAlpha(_renderer, value / 2);
        }
    }
}
