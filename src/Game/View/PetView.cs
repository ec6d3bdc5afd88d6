namespace VazuZududuv;

/// <summary>A pet: it follows the heroes about, and sleeps while it is full and its rest still runs.</summary>
public class PetView : AnimalView
{
    public new struct Added : IEventAdded<PetView>;

    /// <summary>Where the search for a place to start begins.</summary>
    [Lasting] static readonly List<Cell> positions = [];

    [Field] SpriteAnimation? sleepAnimation;
    [Field] SpriteAnimation? funAnimation;
    [Field] SceneObject? sleepTransform;

    int heroIndex;

    /// <summary>Holds the pet's state, which outlasts its object on the field.</summary>
    public Entity PetEntity { get; private set; }

    public void Initialize(Entity entity, Entity petEntity)
    {
        PetEntity = petEntity;
        Initialize(entity);
        Refresh();
    }

    /// <summary>The free place that is nearest to a hero.</summary>
    protected override bool GetStartPosition(out Cell start)
    {
        var field = Game.FieldView!;
        positions.Clear();
        foreach (var (_, hero) in Game.CurrentWorld.Group<HeroView>().Enumerate<HeroView>())
            positions.Add(field.WorldToFieldPosition(hero.Object.Position.XY()));

        var info = field.GetAddEntityInfo(Entity);
        var found = field.PathFinder.FindPaths(field.GetBounds(), static _ => 1, null, positions, cell => field.CanAddEntity(cell, new Cell(1, 1), info), long.MaxValue, null);
        start = found.End;
        return found.IsSuccess || base.GetStartPosition(out start);
    }

    /// <summary>Goes to each of the heroes in turn, and strolls when there is none.</summary>
    public override void Walk(ref Walk walk)
    {
        var heroes = Game.FieldView!.HeroesActions.Heroes;
        if (heroes.Count == 0)
            base.Walk(ref walk);
        else
            walk.PathTo(Object.LocalPosition.XY(), heroes[heroIndex++ % heroes.Count].Object.LocalPosition.XY());
    }

    /// <summary>Shows the pet as its state says.</summary>
    public void Refresh()
    {
        if (!PetEntity.Match(out Pet pet))
            return;
        if (pet.State is not (Pet.Gathering or Pet.Ready))
            Entity.Remove<Walk>();
        else if (!Entity.Has<Walk>())
            Entity.Set(NewWalker());

        if (pet.State == Pet.Full && sleepAnimation != null)
            PlayIdle(sleepAnimation, loopCount: -1, null);
        else
            PlayIdle();
        sleepTransform?.Active = pet.State == Pet.Full;
    }

    /// <summary>It is glad. Until that is over it has no walker that could lead it away.</summary>
    public void Fun()
    {
        if (funAnimation == null)
        {
            Refresh();
            return;
        }
        Entity.Remove<Walk>();
        sleepTransform?.Active = false;
        PlayIdle(funAnimation, loopCount: 1, Refresh);
    }

    public void OnSelect()
    {
        OnDeselect();
        if (!PetEntity.Match(out Pet pet))
            return;
        if (pet.State == Pet.Full)
            Entity.Set(AnimalGui.ShowOver(Entity));
        else if (pet.State == Pet.Gathering)
            Pool.GetInstance(Game.Gui!.PetNormalBubble, GameBehaviour.GuiContainer).Show(Entity);
    }

    /// <summary>The panel of a pet that is ready stays.</summary>
    public void OnDeselect()
    {
        if (Entity.Match(out PetNormalBubble bubble))
            bubble.Hide();
        else if (PetEntity.Match(out Pet pet) && pet.State != Pet.Ready)
            HidePanel();
    }

    public void HidePanel()
    {
        if (Entity.Match(out AnimalGui panel))
            panel.Hide();
        Entity.Remove<AnimalGui>();
    }
}
