/*
 * Turns what a hint points at into one move on the field. FollowHint brings the hint up, then
 * hands an open window to Serve, a merchant to Visit and a thing to Use, which picks Clear, Feed,
 * Hasten or Open by the components the thing carries. Control can come round again: Open may serve
 * a window or follow the hint anew, and GoRound clears another obstacle in place of the first.
 * False tells the caller that this way is closed for now, while exceptions are kept for a game
 * that doesn't react as it must.
 */
using System.Numerics;

namespace TestScenes;

// What he does with the thing that a hint shows him. Each handler says whether it has brought him forward.
public sealed partial class StoryPlayer
{
    /// <summary>
    /// Carries one empty hint over to the next call of FollowHint, where a second one throws. A
    /// thing that is shown clears it; calls that end at a window or a merchant leave it as it is.
    /// </summary>
    bool _wasShownNothing;

    static int Energy => Resource.GetValue(Game.Settings.Resources.Energy);

    /// <summary>
    /// Gathered into a list, so a caller may change the world while going through it.
    /// </summary>
    static List<Entity> All<T>() where T : struct, IComponent =>
        [.. Game.CurrentWorld.Group<Position>().Enumerate<T>().Select(found => found.Entity).Where(Game.FieldView!.IsReachable)];

    /// <summary>
    /// Measured from the middle of the view, not from a hero.
    /// </summary>
    static float DistanceTo(Entity thing) => Vector2.Distance(GamePlayer.BoundsOf(thing).Center, Game.Camera!.Object.Position.XY());

    bool FollowHint(Need? need)
    {
        _player.Wait(0.5);
        if (Array.Find([GamePlayer.Hud.BuildButton, GamePlayer.Hud.MapButton], GamePlayer.IsPointedAt) is { } button)
        {
            // A regular doesn't sail home for each thing by itself.
            if (_isRegular && !IsAtHome && need != null)
            {
                // The resource is remembered for the next stay at home, and false lets him turn to
                // something else.
                _fromHome.Add(need.Resource);
                return false;
            }
            Tap(button);
            _player.Wait(0.3);
        }
        else if (OpenWindow == null)
            _player.WatchHint();
        // Asked only now, because the tap on the button or the watched hint may have opened a
        // window.
        if (OpenWindow is { } window)
            return Serve(window, need);
        if (PointedMerchant() is { } merchant)
            return Visit(merchant, need);

        // A building may get its next picture just as the arrow comes, so he asks once more.
        var thing = OfferedThing();
        if (thing.IsNull && _isRegular)
        {
            Diary.Count($"is shown nothing{(need == null || need == Need.Upgrade ? "" : $" for {need.Name}")}");
            return false;
        }
        if (thing.IsNull && _wasShownNothing)
            throw new InvalidOperationException($"The hint shows nothing{(need == null ? "" : $" for {need}")}.");
        _wasShownNothing = thing.IsNull;
        // The first empty hint counts as progress, so that he is asked again instead of giving up.
        return thing.IsNull || Use(thing, need);
    }

    /// <summary>What asks for a film always shows its bubble, and is no offer.</summary>
    static Entity OfferedThing() => GamePlayer.OfferedObstacle() is { IsNull: false } obstacle && !obstacle.Has<AdReward>() ? obstacle : GamePlayer.PointedThing();

    /// <summary>The arrow stands high over the animal's feet.</summary>
    Entity PointedAnimal()
    {
        _player.Wait(Glance);
        var arrow = GamePlayer.Find<HintGui>()?.Object.Position.XY() ?? throw new InvalidOperationException("The hint shows no animal.");
        return Game.CurrentWorld.Group<AnimalBalance>().Enumerate<AnimalView>()
            .MinBy(found => Vector2.Distance(found.Component1.Object.Position.XY() + new Vector2(0, 1.5f), arrow)).Entity;
    }

    /// <summary>
    /// The order decides: an obstacle with a timer goes to Clear, not to Hasten, and a bed goes to
    /// Hasten only while its timer runs, otherwise to Open.
    /// </summary>
    bool Use(Entity thing, Need? need) =>
        thing.Has<Obstacle>() ? Clear(thing)
        : thing.Has<AnimalBalance>() ? Feed(thing)
        : thing.Has<BuildSession>() || thing.Has<Upgrading>() || Garden.IsBed(thing) && thing.Has<Timer>() ? Hasten(thing)
        : Open(thing, need);

    bool Open(Entity building, Need? need)
    {
        Diary.Note($"opens {building.GetId()}");
        if (IsReady(building))
            return Collect(building);
        // Kept from before the tap, as only a changed stock tells goods taken from a tap that did
        // nothing.
        var before = Stock;
        Tap(building);
        if (_player.Happens(() => OpenWindow != null, atMost: 1))
            return Serve(OpenWindow!, need);

        if (building.Has<Port>() || building.Has<TiaHouse>())
            return false;

        // What has got ready on his way there is taken by the tap.
        if (Stock != before)
            return true;
        // A building out of reach may well stay shut, so the hint is followed again; one within
        // reach has to open.
        return !Game.FieldView!.IsReachable(building) ? FollowHint(need) : throw new InvalidOperationException($"A tap on {building.GetId()} opens nothing.");
    }

    bool Clear(Entity obstacle)
    {
        if (CostsCrystals(obstacle))
            return GoRound(obstacle);
        var name = obstacle.GetId();
        if (obstacle.Match(out RemoveByRoulette roulette) && !CanRemoveObstacleBubble.IsLocked(obstacle))
            return Argue(obstacle, roulette);
        if (obstacle.Has<Timer>() || CanRemoveObstacleBubble.IsLocked(obstacle) || obstacle.Match(out ObstacleBalance balance) && !Resource.Has(balance.NeedResources ?? []))
        {
            Diary.Note($"can't clear {name}, with {Energy} energy");
            var costs = obstacle.Match(out ObstacleBalance price) ? price.NeedResources ?? [] : [];
            // Wishes for the whole price, not the missing part: with 4 held of a price of 10, the
            // need is 10.
            foreach (var cost in costs.Values)
                Wish(new Need(cost.Guid, cost.Count));
            IsTooTiredFor(costs.GetValueOrDefault("energy")?.Count ?? 0);
            PutAway();
            return false;
        }
        Diary.Note($"clears {name}");
        bool IsTaken() => !obstacle.Exists() || obstacle.Has<ToRemove>() || obstacle.Has<Removing>() || obstacle.Has<Timer>();
        // Stops as soon as the obstacle is marked or gone. Taps 0, 1 and 2 are tried, and the
        // fourth round throws.
        for (var taps = 0; !IsTaken(); taps++)
        {
            if (taps == 3)
                throw new InvalidOperationException($"Taps don't clear {name}.");
            LookAt(obstacle);
            // The button in the bubble comes first; the obstacle itself is tapped when there is no
            // bubble or it is covered.
            if (!(obstacle.Has<ObstacleBubble>() && obstacle.Match(out ObstacleBubble price) && TouchWhatShows(PartsOf<Button>(price)[0])))
                _player.Tap(obstacle);
            _player.Wait(Glance / 2);
        }
        // A timer left without either removal mark also ends the wait, though the obstacle still
        // stands.
        if (!_player.Happens(() => !obstacle.Exists() || obstacle.Has<Timer>() && !obstacle.Has<Removing>() && !obstacle.Has<ToRemove>(), atMost: 40))
            throw new InvalidOperationException($"Nobody comes to clear {name}.");
        _player.Wait(0.5);
        return true;
    }

    static bool CostsCrystals(Entity obstacle) => obstacle.Match(out ObstacleBalance balance) && balance.NeedResources?.ContainsKey("hard") == true;

    /// <summary>The cheapest way may lead through a pepper sack. He clears the growth beside it until there is another.</summary>
    bool GoRound(Entity sack)
    {
        sack.Match(out Position place);
        PutAway();
        // Leaving out what costs crystals also keeps Clear from coming back here without end.
        // Nearness is counted in cells along both axes: 2 across and 3 up make 5.
        var growth = Game.CurrentWorld.Group<Obstacle, Without<Timer, NotInteract, AdReward>>().Enumerate<Position>()
            .Where(found => !CostsCrystals(found.Entity) && !CanRemoveObstacleBubble.IsLocked(found.Entity) && Game.FieldView!.IsReachable(found.Entity))
            .OrderBy(found => Math.Abs(found.Component1.x - place.x) + Math.Abs(found.Component1.y - place.y)).Select(found => found.Entity).FirstOrDefault();
        return !growth.IsNull && Clear(growth);
    }

    /// <summary>He spends no crystals.</summary>
    static bool IsFreeToHasten(Entity thing) => thing.Match(out Timer timer) && TimerHaste.GetPrice(timer) == 0 && timer.Remain.TotalSeconds > 5;

    bool Hasten(Entity thing)
    {
        // The last five seconds are waited out, with two to spare, since IsFreeToHasten refuses
        // them.
        if (thing.Match(out Timer timer) && timer.Remain.TotalSeconds <= 5)
            return _player.Happens(() => !thing.Has<Timer>(), atMost: 7);
        if (!IsFreeToHasten(thing))
            return false;
        Diary.Note($"hastens {thing.GetId()}");
        LookAt(thing);
        // With the bubble already up, he goes straight to its button.
        if (!thing.Has<HasteBubble>())
            Tap(thing);
        if (thing.Match(out HasteBubble bubble))
            _player.Answer(bubble, "_actionButton");
        _player.Wait(Glance);
        return true;
    }

    bool Feed(Entity animal)
    {
        if (animal.Has<Timer>())
            return false;
        var food = Feeding.GetFood(animal)!;
        if (!Resource.Has(food))
        {
            var meal = new Need(food.Guid, food.Count);
            Wish(meal);
            // A regular may get the food in any way that Provide knows; before that, he grows it.
            return _isRegular ? Provide(food.Guid, food.Count) : Grow(meal);
        }
        Diary.Note($"feeds {animal.GetId()}");
        LookAt(animal);
        animal.Match(out BaseFieldGui panel);
        if (!TouchWhatShows(PartsOf<Button>((AnimalGui)panel.Gui).Find(button => button.Object.Name == "_buttonDeal")!))
            Tap(animal);
        _player.Wait(Glance);
        PutAway();
        return true;
    }

    /// <summary>Something hangs over it that a tap takes.</summary>
    static bool IsReady(Entity building) =>
        !building.Has<Obstacle>() && building.Match(out Multi<FlyResourceView> flyers) && flyers.ToArray().Any(flyer => flyer.Session.IsDone && Resource.CanAdd(flyer.Session.Revenue.Guid, flyer.Session.Revenue.Count));

    /// <summary>
    /// Needs a flyer whose session is done, or First throws; Open asks IsReady beforehand.
    /// </summary>
    bool Collect(Entity building)
    {
        Diary.Note($"collects at {building.GetId()}");
        LookAt(building);
        if (!TouchWhatShows(new Multi<FlyResourceView>(building).ToArray().First(flyer => flyer.Session.IsDone)))
            Tap(building);
        _player.Wait(Glance);
        return true;
    }

    /// <summary>Bubbles lie on one another. False when nothing of this one can be touched.</summary>
    bool TouchWhatShows(Behaviour bubble)
    {
        _player.Wait(Glance / 2);
        var (area, camera) = (bubble.Object.Gui!.WorldRect, Camera.Main!);
        // Looks for a pixel where the topmost hit belongs to the bubble, because its middle may
        // lie under another one.
        var spot = GamePlayer.Search(Rect.FromCorners(camera.WorldToScreen(area.Min), camera.WorldToScreen(area.Max)), pixel => EventSystem.HitAt(pixel)?.IsBelow(bubble.Object) == true);
        if (spot != null)
            _player.Tap(spot.Value);
        return spot != null;
    }

    void PutAway()
    {
        // Escape is sent only when a window or a selection is there to be closed.
        if (OpenWindow != null || Game.CurrentWorld.Group<Select>().HasEntities())
            _player.Escape();
        _player.Wait(0.5);
    }
}
