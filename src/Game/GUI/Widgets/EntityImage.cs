using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows the picture of a thing in the image on its object. For a thing without a picture it shows nothing.</summary>
public class EntityImage : Behaviour, IGuiBehaviour
{
    /// <summary>What it shows from the start.</summary>
    [Field] Settings _entity;

    Image? _image;

    public Image image => _image ??= Object.GetOrAdd<Image>();

    /// <summary>What it shows; null for a plain sprite.</summary>
    public Entity entity { get; private set; }

    protected override void OnCreated()
    {
        if (_entity.Value != Guid.Empty)
            Init(_entity.Value);
    }

    public void Init(Guid settingsGuid, int level = 1, bool? buildStage = null) =>
        Init(Game.Settings.TryGet((Settings)settingsGuid, out Entity found) ? found : Entity.Null, level, buildStage);

    public void Init(string id) => Init(Game.Settings.TryGet(id, out Entity found) ? found : Entity.Null);

    /// <param name="buildStage">The level is a stage of its construction. Without it the entity itself is asked.</param>
    public void Init(Entity entity, int level = 1, bool? buildStage = null)
    {
        this.entity = entity;
        if (entity.Match(out GuiImageLazyLoad picture))
            SetSprite(picture.Sprite);
        else if (entity.Match(out GuiAtlasImageLazyLoad portrait))
            SetSprite(portrait.Sprite);
        else if (entity.Match(out BuildingPrefabLazyLoad building) && building.Settings is { } looks)
            SetObjectImage(looks, level, buildStage ?? entity.Has<BuildStage>());
        else if (entity.Has<Obstacle>() && entity.Match(out PrefabLazyLoad view))
            SetSprite(view.Template?.Object.GetInChildren<SpriteRenderer>(includeInactive: true)?.Sprite);
        else
            SetSprite(null);
    }

    public void Init(Sprite? sprite)
    {
        entity = Entity.Null;
        SetSprite(sprite);
    }

    /// <summary>An image without a sprite would be a white box, so it is switched off.</summary>
    public void SetSprite(Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite != null);

    /// <summary>The last icon serves all higher levels, and the first one every stage that has none of its own.</summary>
    public void SetObjectImage(SpriteLevelSettings settings, int level, bool isBuildStage)
    {
        var index = Math.Max(level - 1, 0);
        SetSprite(isBuildStage
            ? settings.BuildIcons.ElementAtOrDefault(index) ?? settings.Icons.FirstOrDefault()
            : settings.Icons.ElementAtOrDefault(Math.Min(index, settings.Icons.Length - 1)));
    }

    public void SetMaterialVector(string name, Vector4 vector)
    {
        if (image.Enabled)
            image.OwnMaterial.Set(name, vector);
    }

    /// <summary>A building's view belongs to the field and can't stand in an image: this only checks that its settings are there.</summary>
    public void SetBuildingView(AssetReference<SpriteLevelSettings> settingsReference, int level)
    {
        SetSprite(null);
        if (settingsReference.Asset == null)
            Log.Error("Нет настроек спрайта для объекта ");
    }
}
