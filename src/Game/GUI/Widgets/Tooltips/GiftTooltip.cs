using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows what a reward holds: <c>Pool.GetInstance(Game.Gui.RewardTooltip, Object).Show(reward, header, chest, checkBounds: true)</c>.</summary>
public class GiftTooltip : AnchoredTooltip
{
    const float ScreenMargin = 40;

    /// <summary>The arrow stays this far from the corners.</summary>
    const float ArrowMargin = 30;

    [Field] SceneObject _arrowTransform = null!;
    [Field] SceneObject _container = null!;
    [Field] Label? _headerText;
    [Field] ResourceCountGui _resourceTemplate = null!;
    [Field] SceneObject? _separatorTemplate;
    [Field] EntityImage _buildingImage = null!;

    public void Show(ItemsSet reward, string? header, SceneObject parent, bool checkBounds) =>
        Show(reward, header, parent, _offset, null, DefaultScale, checkBounds);

    public void ShowTimed(ItemsSet reward, string? header, SceneObject parent, float duration, Vector3 offset)
    {
        Show(reward, header, parent, offset, null, DefaultScale, checkBounds: true);
        HideAfter(duration);
    }

    public void Show(ItemsSet reward, string? header, SceneObject parent, Vector3 offset, Action? onClose, float scale, bool checkBounds) =>
        Show(new ObjectsSet(reward), header, parent, offset, onClose, scale, checkBounds);

    /// <param name="checkBounds">It moves as far as it must to be wholly on the screen.</param>
    public void Show(ObjectsSet reward, string? header, SceneObject parent, Vector3 offset, Action? onClose, float scale, bool checkBounds)
    {
        _headerText?.Text = header ?? "";
        _headerText?.Object.Active = !string.IsNullOrEmpty(header);
        Fill(reward);
        PointArrow(0);
        GuiLayout.Rebuild(Object);
        Show(parent, offset, onClose, scale);

        // The caller adds its buildings after this call, so the layout is done again in the next frame.
        CallNextFrame(() =>
        {
            GuiLayout.Rebuild(Object);
            if (checkBounds)
                CheckBounds();
        });
    }

    void Fill(ObjectsSet reward)
    {
        while (_container.ChildCount > 0)
            Pool.RecycleInstance(_container.GetChild(0));
        foreach (var (id, count) in reward)
        {
            if (!Game.Settings.TryGet(id, out Entity entity) || !entity.Match(out Settings settings))
                continue;
            if (_container.ChildCount > 0 && _separatorTemplate != null)
                Pool.GetInstance(_separatorTemplate, _container);
            Pool.GetInstance(_resourceTemplate, _container).Initialize(settings.Value, count, needX: false);
        }
    }

    /// <summary>Call it after showing.</summary>
    public void AddBuildingEntity(Entity entity)
    {
        if (Object.Active)
            Pool.GetInstance(_buildingImage, _container).Init(entity);
    }

    /// <summary>One that is wider than the screen keeps its left end in sight. The arrow goes on pointing where it did.</summary>
    public void CheckBounds()
    {
        var rect = Object.Gui!;
        var reach = Game.Gui!.Object.Gui!.Size / 2 - new Vector2(ScreenMargin);
        var size = rect.Size * Object.LocalScale.XY();
        var wanted = rect.AnchoredPosition;
        var place = Vector2.Max(Vector2.Min(wanted, reach - (Vector2.One - rect.Pivot) * size), rect.Pivot * size - reach);
        var shift = wanted.X - place.X;
        PointArrow(Math.Sign(shift) * Math.Min(Math.Abs(shift), rect.Size.X / 2 - ArrowMargin));
        rect.AnchoredPosition = place;
    }

    void PointArrow(float x) => _arrowTransform.Gui!.AnchoredPosition = _arrowTransform.Gui.AnchoredPosition with { X = x };
}
