/*
 * Stands for one recipe that can be pressed or dragged into the queue. Initialize ties it to a
 * building, a window and a product, and has to come first, because the other methods read all
 * three. A press only asks the window to show the recipe; the window's ShowRecipe then calls
 * Select or Unselect on its dishes, so the highlight follows the sheet. ProductionDropZone reads
 * the same properties when the dish is dropped.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A recipe on the production window's cloth.</summary>
public sealed class ProductionItem : WorkbenchItem
{
    /// <summary>When the dish of a recipe that was just unlocked springs back and its lock goes.</summary>
    const float UnlockTime = 0.95f;

    /// <summary>The turning glow behind the chosen recipe.</summary>
    [Field] SceneObject _background = null!;
    [Field] Image _lockImage = null!;
    [Field] ObjectsCounter _alarmCounter = null!;

    ResourceDescription _productionResourceDescription = null!;

    public ProductionWindow Window { get; private set; } = null!;
    public Entity BuildingEntity { get; private set; }
    public ResourceMeta ProducedResource { get; private set; } = null!;

    /// <summary>
    /// A dish that is switched off doesn't count, even at a sufficient level, so the window neither
    /// selects it nor points at it.
    /// </summary>
    public bool IsAvailable => IsReached && Object.Active;

    public void Initialize(Entity building, ProductionWindow window, ResourceMeta product)
    {
        (BuildingEntity, Window, ProducedResource) = (building, window, product);
        var description = _productionResourceDescription = Game.BalanceManager.GetDescription<ResourceDescription>(product.Guid);
        Object.Active = true;
        ShowGood(description, Game.PlayerProfile.GetPlayerLevel() >= description.UnlockLevel || Game.IsMegaCheat, dimmed: 0.3f);
        _lockImage.Object.Active = NeedsUnlocking;
        _alarmCounter.InitExclamation(() => NeedsUnlocking ? 1 : 0);
        UpdateCount();
    }

    /// <summary>
    /// Level and lock are separate hurdles. A recipe above the player's level shows no lock, and
    /// one within it shows a lock only if unlocking takes resources and is still to be done.
    /// </summary>
    bool NeedsUnlocking => IsReached && _productionResourceDescription.UnlockResources.Count > 0 && Resource.IsLocked(ProducedResource.Guid);

    /// <summary>
    /// For the competition currency 0 is passed, whatever the player holds.
    /// </summary>
    public void UpdateCount() =>
        ShowCount(ProducedResource.Guid == Game.Settings.Resources.CompetitionCurrency ? 0 : Resource.GetValue(ProducedResource.Guid), "");

    protected override void OnPressed()
    {
        if (IsReached)
            UpdateRecipe();
        else
            Window.HideRecipe();
    }

    /// <summary>Shows this recipe in the window.</summary>
    public void UpdateRecipe() => Window.ShowRecipe(_productionResourceDescription, ProducedResource, withAnimation: false);

    /// <param name="withAnimation">The product was just unlocked.</param>
    public void Select(bool withAnimation)
    {
        _background.Active = true;
        // Each refresh of the sheet selects the dish again, so the state is written only when it
        // changes.
        if (_dish.State != LookState.Chosen)
            _dish.State = LookState.Chosen;
        if (withAnimation)
            ShowUnlocking();
    }

    public void Unselect()
    {
        (_background.Active, _background.LocalAngle) = (false, 0);
        // The window calls this for dishes that weren't chosen, too. They keep the state they
        // have.
        if (_dish.State == LookState.Chosen)
            _dish.State = LookState.Open;
    }

    void ShowUnlocking()
    {
        // The shrinking starts at 0.2 s and takes 0.75 s, so it ends at 0.95 s, which is
        // UnlockTime, when the spring back begins. Change these numbers together.
        Object.LocalScale = Vector3.One;
        Object.ScaleTo(0.85f, 0.75f).Delay(0.2f).Ease(EaseKind.SineOut);
        Object.ScaleTo(1, 1).Delay(UnlockTime).Ease(Engine.Ease.Elastic(2, 0.5f));
        _lockImage.FadeTo(0, 0.5f).Delay(UnlockTime);
        _lockImage.Object.ScaleTo(1.25f, 1).Delay(UnlockTime);

        // Has to be assigned before OwnMaterial is read, since the glare's values are meant for
        // this material.
        _image.image.Material = Game.Settings.Materials.ImageGlare;
        var glare = _image.image.OwnMaterial;
        glare.Set("_GlarePos", 0);
        glare.Set("_GlareSize", 2);
        glare.FloatTo("_GlarePos", 1, 1).Delay(UnlockTime);
        Game.Settings.Sounds.Game.FinishBuilding.Play(secondsDelay: 0.9f, fadeIn: true);
    }
}
