/*
 * Fills the recipe sheet and keeps the highlight on the dishes in step with it. ShowRecipe
 * remembers the deal and the resource, selects the matching dish and writes the sheet.
 * UpdateRecipe repeats that from the remembered pair, and HideRecipe forgets the pair and brings
 * back the general text. Both fields are set and cleared together. From the sheet, the player goes
 * on to find a missing ingredient or to unlock the product.
 */
namespace VazuZududuv;

// The sheet that says what the chosen product takes and brings.
public partial class ProductionWindow
{
    /// <summary>Stands in the recipe's place while none is chosen.</summary>
    [Field] SceneObject _about = null!;
    [Field] SceneObject _recipe = null!;
    [Field] Label _name = null!;
    [Field] IngredientRow[] _ingredients = [];
    [Field] SceneObject _timeTransform = null!;
    [Field] Label _time = null!;
    [Field] Label _energyProfit = null!;
    [Field] SceneObject _unlockContainer = null!;
    [Field] EntityImage _icon = null!;
    [Field] Button _unlockButton = null!;

    ResourceDescription? _currentDeal;
    ResourceMeta? _currentResource;

    /// <param name="withAnimation">The product was just unlocked.</param>
    public void ShowRecipe(ResourceDescription deal, ResourceMeta resource, bool withAnimation)
    {
        (_currentDeal, _currentResource) = (deal, resource);
        // Goes through all dishes, so that the one chosen before loses its highlight.
        foreach (var item in _productionItems)
            if (item.IsAvailable && item.ProducedResource.Guid == deal.AssetGuid)
                item.Select(withAnimation);
            else
                item.Unselect();

        _name.Text = Strings.Name(resource.Guid) + (resource.Count > 1 ? " x" + Strings.Number(resource.Count) : "");
        var isLocked = Resource.IsLocked(resource.Guid);
        (_timeTransform.Active, _unlockContainer.Active) = (!isLocked, isLocked);
        _icon.Init(resource.Guid);
        // The boost divides the time: 60 s at a boost of 2 are shown as 30 s.
        _time.Text = Strings.Time(TimeSpan.FromSeconds(deal.Time / Resource.GetProductionBoost(OwnerEntity)), shortMode: false);
        var energy = GetEnergyProfit(resource);
        // The parent is switched, so that what surrounds the number goes with it when the altar
        // gives nothing.
        _energyProfit.Object.Parent!.Active = energy > 0;
        _energyProfit.Text = "+" + Strings.Number(energy);
        // A locked product gets an empty set, which hides all ingredient rows. A recipe without
        // required items is treated alike.
        ShowIngredients(isLocked ? [] : deal.RequiredItems ?? []);
        (_recipe.Active, _about.Active) = (true, false);
    }

    void ShowIngredients(ItemsSet ingredients)
    {
        Resource.AddMissing(OwnerEntity, ingredients, findPath: false);
        // Ingredients beyond the last row are only logged; the sheet doesn't show them.
        if (ingredients.Count > _ingredients.Length)
            Log.Error($"The recipe has {ingredients.Count} ingredients, but its sheet has only {_ingredients.Length} rows.");
        // Each row is called, even without an ingredient, since null hides what the last recipe
        // left there. With 2 ingredients and 4 rows, the rows at index 2 and 3 get null.
        foreach (var (index, row) in _ingredients.Index())
            row.Show(ingredients.Values.ElementAtOrDefault(index), OnFindClick);
    }

    public void UpdateRecipe()
    {
        // Does nothing while no recipe is chosen. The animation stays off, so a refresh doesn't
        // replay the unlocking.
        if (_currentDeal != null && _currentResource != null)
            ShowRecipe(_currentDeal, _currentResource, withAnimation: false);
    }

    /// <summary>
    /// With the pair cleared, a later UpdateRecipe can't bring the sheet back.
    /// </summary>
    public void HideRecipe()
    {
        (_currentDeal, _currentResource) = (null, null);
        foreach (var item in _productionItems)
            item.Unselect();
        (_recipe.Active, _about.Active) = (false, true);
    }

    /// <summary>What the altar gives for the product; 0 for what it doesn't take.</summary>
    public static int GetEnergyProfit(ResourceMeta resource) =>
        Game.Settings.TryGet(Game.Settings.FieldEntities.Altar, out BuildingBalance altar)
            ? altar.ExchangeItems?.Find(pair => pair.Item1.Guid == resource.Guid).Item2?.Count ?? 0
            : 0;

    public void OnFindClick(Guid resource, int count)
    {
        // If this workbench makes the ingredient itself, its dish is pointed out; only otherwise
        // does the search go elsewhere.
        if (_productionItems.Find(item => item.IsAvailable && item.ProducedResource.Guid == resource) is { } own)
            PointAt(own);
        else
            HintsHelper.FindResource(resource, OwnerEntity, count);
    }

    /// <summary>
    /// Needs a chosen recipe: the resource is set from ShowRecipe until HideRecipe.
    /// </summary>
    public void OnUnlockClick() => UnlockResourceDialog.Open(OwnerEntity, _currentResource!);

    /// <summary>A locked recipe was dropped: the button that unlocks it shakes.</summary>
    public void RefuseLocked() => Refuse(_unlockButton.Object);
}
