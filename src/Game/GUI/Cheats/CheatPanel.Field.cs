/*
 * Switches the overlays that show the field's grid, free cells, colliders and object names, and
 * the cheats that lift or look through fog. BindField wires the buttons once, and RefreshField
 * writes their state on the labels after each click and whenever the panel is enabled. The lists
 * of marks double as the on and off state of their switches, so turning one off has to empty its
 * list.
 */
using System.Numerics;

namespace VazuZududuv;

// What makes the field's workings visible.
public partial class CheatPanel
{
    [Field] SpriteRenderer _colliderTemplate = null!;

    readonly List<SceneObject> _colliders = [];
    readonly List<DebugBubble> _names = [];

    /// <summary>
    /// Counts on a field being in view. RefreshField tests Game.FieldView itself before it touches
    /// this.
    /// </summary>
    static Field Island => Game.FieldView!;

    void BindField()
    {
        Bind(grid, static () => Island.IsDebugViewVisible ^= true);
        Bind(_showOccupancyGridButton, static () => Island.OccupancyFieldView!.IsAlwaysShown ^= true);
        Bind(_showCollidersButton, SwitchColliders);
        Bind(_debugButton, SwitchNames);
        Bind(_removeFog, Cheats.RemoveFog);
        Bind(_fogTest1, static () => Cheats.LookThroughFog(true));
        Bind(_fogTest2, static () => Cheats.LookThroughFog(false));
    }

    void RefreshField()
    {
        gridGroup.Active = Game.FieldView != null;
        if (!gridGroup.Active)
            return;
        ShowSwitch(LabelOf(grid), "Grid", Island.IsDebugViewVisible);
        ShowSwitch(LabelOf(_showOccupancyGridButton), "Free cells", Island.OccupancyFieldView!.IsAlwaysShown);
        ShowSwitch(LabelOf(_showCollidersButton), "Colliders", _colliders.Count > 0);
        ShowSwitch(LabelOf(_debugButton), "Names", _names.Count > 0);
    }

    /// <summary>Tints the bounds of everything that can be touched now.</summary>
    void SwitchColliders()
    {
        if (_colliders.Count > 0)
        {
            // A mark hangs under its collider's object and may have been destroyed along with it,
            // so only those that still exist are destroyed here.
            _colliders.FindAll(static mark => mark.Exists()).ForEach(static mark => mark.Destroy());
            _colliders.Clear();
            return;
        }
        foreach (var collider in Island.Object.GetAllInChildren<Collider>())
        {
            var (owner, bounds) = (collider.Object, collider.Bounds);
            Vector2 from = owner.WorldToLocal(new Vector2(bounds.X, bounds.Y)), to = owner.WorldToLocal(new Vector2(bounds.Right, bounds.Top));
            var mark = SceneObject.Copy(_colliderTemplate, owner);
            var picture = mark.Sprite!.WorldRect;
            // Stretches the picture over the bounds in the owner's own space. With from (1, 1), to
            // (5, 3) and a 2 by 2 picture that starts at (-1, -1), the scale is (2, 1) and the
            // position (1, 1) - (-2, -1) = (3, 2), so the tint covers exactly 1 to 5 and 1 to 3.
            var scale = (to - from) / new Vector2(picture.Width, picture.Height);
            (mark.Object.LocalPosition, mark.Object.LocalScale) = (new Vector3(from - new Vector2(picture.X, picture.Y) * scale, 0), new Vector3(scale, 1));
            _colliders.Add(mark.Object);
        }
    }

    /// <summary>Names the objects that are in sight.</summary>
    void SwitchNames()
    {
        if (_names.Count > 0)
        {
            _names.FindAll(static name => name.Exists()).ForEach(static name => name.Hide());
            _names.Clear();
            return;
        }
        // Chosen once, at the click: what the camera reaches later gets no name until the switch
        // is turned off and on again.
        foreach (var (entity, view) in Game.CurrentWorld.Group<With<ID, Position>, Without<Fog>>().Enumerate<PrefabView>().ToList())
            if (view.Exists() && !Island.IsUnderFogFull(entity) && Camera.Main!.View.Contains(new Vector2(view.Object.Position.X, view.Object.Position.Y)))
            {
                _names.Add(Pool.GetInstance(Game.Gui!.DebugBubble, GameBehaviour.GuiContainer));
                _names[^1].Show(entity);
            }
    }
}
