namespace VazuZududuv;

/// <summary>A ship made of meshes, in the colours of the player or of his enemy.</summary>
public class ShipView : Behaviour, IViewComponent
{
    [Field] ShipAnimationSettings? _animation;

    /// <summary>The flag has a texture of its own.</summary>
    [Field] SceneObject? flag1;

    Material? _flag;
    Material? _hull;

    /// <summary>Fades the whole ship.</summary>
    public float Alpha
    {
        get;
        set
        {
            field = value;
            foreach (var material in new[] { _flag, _hull })
                if (material != null)
                    Utils.SetAlpha(material, value);
        }
    } = 1;

    protected override void OnCreated()
    {
        if (Object.GetInChildren<Animator>(includeInactive: true) is { } animator && _animation != null)
            animator.Controller = _animation.Controller;
        if (Game.Settings.Materials.SeaShip is not { } material)
            return;
        (_flag, _hull) = (new Material(material), new Material(material));
        foreach (var mesh in Object.GetAllInChildren<MeshRenderer>(includeInactive: true))
            mesh.Material = GetMaterial(mesh.Object);
    }

    public Material? GetMaterial(SceneObject part) => part == flag1 ? _flag : _hull;

    /// <param name="gui">It is shown in a window, by that window's camera.</param>
    public void Init(Entity entity, bool enemy, bool gui)
    {
        _flag?.MainTexture = (enemy ? _animation?.CommonEnemyTexture : _animation?.CommonPlayerTexture)?.Texture;
        _hull?.MainTexture = (enemy ? _animation?.EnemyTexture : _animation?.PlayerTexture)?.Texture;
        SetLaterMask(Object, gui ? LayerMasks.Perspective : LayerMasks.Default);
    }

    public static void SetLaterMask(SceneObject part, int layer)
    {
        part.Layer = layer;
        foreach (var child in part.Children)
            SetLaterMask(child, layer);
    }
}
