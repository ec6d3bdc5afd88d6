/*
 * Checks the price of single cells and objects, the routes built from those prices and the
 * searches for the nearest cell or object. Each test draws its own map, puts objects on it and
 * only then calls Open, so that the field knows them from the start. A cost of -1 means no way
 * through; otherwise an empty cell costs 1 and what stands on it adds its own price. The world
 * type matters, since at home some things can be crossed that block elsewhere.
 */
namespace Tests;

/// <summary>What ways cost and where they lead.</summary>
public class FieldPathTests : FieldTest
{
    readonly List<Cell> _path = [];

    [Fact]
    public void PricesWhatStandsInTheWay()
    {
        Draw(WorldType.Home, "#......");
        var house = Put(1, 0);
        house.Add(new BuildingBalance());
        var lamp = Put(2, 0);
        lamp.Add(new DecorBalance(new DecorDescription()));
        Put(3, 0).Add(new Road());
        var stone = PutObstacle(4, 0);
        var locked = PutObstacle(5, 0);
        locked.Add(new QuestRequirement(Guid.NewGuid()));
        Open();

        // Prices by column when walking: at home a building adds 10000 to the cell's 1 and a
        // decoration 20000, so a path crosses them only if the way round is dearer. The road adds
        // nothing, and both obstacles block.
        long[] plain = [-1, 10001, 20001, 1, -1, -1, 1];
        // Prices when obstacles may be cleared: the stone costs 1 + 3 = 4, the building and the
        // lamp lose their surcharge, and the quest lock still blocks.
        long[] cleared = [-1, 1, 1, 1, 4, -1, 1];
        for (var x = 0; x < 7; x++)
        {
            Assert.Equal(plain[x], Field.GetPathCost(new Cell(x, 0), false, false, false));
            Assert.Equal(cleared[x], Field.GetPathCost(new Cell(x, 0), true, false, false));
        }
        // The second flag lets the path go through the quest lock, at 1000000 on top of the cell's
        // 1.
        Assert.Equal(1000001, Field.GetPathCost(new Cell(5, 0), true, true, false));
        Game.CurrentWorldType = WorldType.Island;
        Assert.Equal(-1, Field.GetPathCost(house, false, false, false));
        // Asked by entity, the price leaves out the cell's own 1: 3 here against 4 above.
        Assert.Equal(3, Field.GetPathCost(stone, true, false, false));
    }

    [Fact]
    public void PricesLocksAndWhatIsToBeSaved()
    {
        Draw(WorldType.Island, ".....");
        var (wood, clay) = (Guid.NewGuid(), Guid.NewGuid());
        var (tree, rock, gate, ruin, bridge) = (PutObstacle(0, 0), PutObstacle(1, 0), PutObstacle(2, 0), Put(3, 0), Put(4, 0));
        var price = new ObstacleBalance(new ObstacleDescription { LevelRequired = 0, NeedResources = { ["wood"] = ResourcesSettings.CreateResourceMeta(wood, 1) } });
        tree.Add(price);
        rock.Add(new ObstacleBalance(new ObstacleDescription { LevelRequired = 99 }));
        gate.Add(new PlayerLevelRequirement(99));
        // Both objects have two levels. The ruin at level 1 still needs clay, while the bridge at
        // level 2 is finished and therefore costs 0.
        foreach (var (entity, level) in new[] { (ruin, 1), (bridge, 2) })
        {
            FieldObjectLevel first = new() { NeedResources = { ["clay"] = ResourcesSettings.CreateResourceMeta(clay, 1) } };
            entity.Add(new RestorableObjectBalance([first, new()], false, false));
            entity.Add(new Level(level));
        }
        Open();

        const long dear = Field.PathWaitCanNotBuy;
        // The rock and the gate ask for level 99 and block until throughLevels makes them passable
        // at the dear price. A saved resource does the same to whatever needs it: wood raises the
        // tree, clay raises the ruin.
        Assert.Equal([price.PathCost, -1, -1, 30000, 0], Prices(throughLevels: false));
        Assert.Equal([dear, dear, dear, 30000, 0], Prices(throughLevels: true, wood));
        Assert.Equal([price.PathCost, -1, -1, dear, 0], Prices(throughLevels: false, clay));
        bridge.Add(new NotWalkable());
        Assert.Equal(-1, Field.GetPathCost(bridge, false, true, true));

        long[] Prices(bool throughLevels, params Guid[] saved) =>
            [.. new[] { tree, rock, gate, ruin, bridge }.Select(entity => Field.GetPathCost(entity, true, true, throughLevels, saved.ToHashSet()))];
    }

    /// <summary>
    /// Repeats the same search while objects come and go, so a price kept from an earlier search
    /// would show. The gate fills column 1, which leaves walking without a path, reported as cost
    /// 0. The weed covers only (1, 0): going round takes 4 steps and clearing it 2 + 3 = 5, so both
    /// searches give 4.
    /// </summary>
    [Fact]
    public void KnowsWhatHasComeAndGoneSinceTheLastSearch()
    {
        Draw(WorldType.Island, "...", "...");
        Open();
        var saved = new HashSet<Guid> { Guid.NewGuid() };
        Assert.Equal((2, 2), Costs());

        var gate = PutObstacle(1, 0, 1, 2);
        gate.Add(new QuestRequirement(Guid.NewGuid()));
        Field.AddEntity(gate);
        Assert.Equal((0, 2 + Field.PathWaitCanNotBuy), Costs());

        // The weed gets the gate's place in the field's list.
        Field.DestroyEntity(gate, immediately: true);
        Field.AddEntity(PutObstacle(1, 0));
        Assert.Equal((4, 4), Costs());

        (long Walking, long Clearing) Costs() => (Cost(false), Cost(true));
        long Cost(bool throughObstacles) => Field.FindPath(new Cell(0, 0), new Cell(2, 0), null, throughObstacles, true, true, saved).Cost;
    }

    /// <summary>
    /// No cell here is passable, so only the twelve roots can be reached. Removing the found root
    /// and updating in full makes the next one the nearest, which reveals the order: first the four
    /// cells one step away, then the eight that are two steps away. Code that relies on ties being
    /// settled this way depends on it.
    /// </summary>
    [Fact]
    public void LooksRoundARingInAFixedOrder()
    {
        Draw(WorldType.Island, [.. Enumerable.Repeat("#####", 5)]);
        Cell[] order = [new(1, 2), new(3, 2), new(2, 1), new(2, 3), new(0, 2), new(4, 2), new(1, 1), new(3, 3), new(2, 0), new(2, 4), new(1, 3), new(3, 1)];
        var roots = order.Select(cell => PutRoot(cell.X, cell.Y)).ToList();
        Open();
        foreach (var (cell, root) in order.Zip(roots))
        {
            Assert.Equal(cell, Field.GetNearestReachablePosition(new Cell(2, 2), 3, out _));
            root.Remove<PassabilityRoot>();
            Field.UpdateReachable(fullUpdate: true);
        }
    }

    [Fact]
    public void PaysForAnObjectOnce()
    {
        Draw(WorldType.Island, ".....");
        PutObstacle(1, 0, 3);
        Open();
        var result = Field.FindPath(new Cell(0, 0), new Cell(4, 0), _path, true, false, false);
        // Four steps and the stone's 3 a single time, although the path crosses three of its
        // cells; paid per cell it would be 4 + 9.
        Assert.Equal(4 + 3, result.Cost);
        Assert.Equal(4, _path.Count);
        Assert.False(Field.FindPath(new Cell(0, 0), new Cell(4, 0), _path, false, false, false).IsSuccess);
    }

    /// <summary>
    /// The only gap between the two rows is (3, 1), and a stone stands in it. From the root near is
    /// 6 steps away, far is 7 and lies behind that stone, so near wins although it comes second in
    /// the list. With a maxCost of 3, or without clearing, far can't be had and the result is a
    /// null entity.
    /// </summary>
    [Fact]
    public void FindsWhatIsNearestToThePlayer()
    {
        Draw(WorldType.Island,
            "........",
            "###.####",
            "........");
        PutRoot(0, 0);
        PutObstacle(3, 1);
        var (near, far) = (PutObstacle(6, 0), PutObstacle(1, 2));
        var none = PutObstacle(7, 2);
        none.Add(new QuestRequirement(Guid.NewGuid()));
        Open();
        Assert.Equal(near, Field.FindNearestReachableEntity([far, near], true, true, true));
        Assert.Equal(far, Field.FindNearestReachableEntity([none, far], true, true, true));
        Assert.True(Field.FindNearestReachableEntity([far], true, true, true, maxCost: 3).IsNull);
        Assert.True(Field.FindNearestReachableEntity([far], false, true, true).IsNull);
    }

    [Fact]
    public void LeadsAHeroBesideHisWork()
    {
        Draw(WorldType.Home,
            ".....",
            "..##.",
            ".....");
        PutRoot(0, 0);
        var stone = PutObstacle(3, 0);
        PutObstacle(1, 0, 1, 3);
        var far = PutObstacle(4, 2);
        Open();
        // The hero already stands beside the stone, so the path holds just his own cell.
        Assert.True(Field.FindPathToObstacle(new Cell(2, 0), stone, _path));
        Assert.Equal([new Cell(2, 0)], _path);

        // Nothing but a wall of stone between him and his work: at home he gets there all the same.
        Assert.True(Field.FindPathToObstacle(new Cell(0, 0), far, _path));
        // The path ends next to the work and not on it: (3, 2) is the neighbour of (4, 2).
        Assert.Equal(new Cell(3, 2), _path[^1]);
        Assert.Equal(1, Math.Abs(_path[0].X) + Math.Abs(_path[0].Y));
        Game.CurrentWorldType = WorldType.Island;
        Assert.False(Field.FindPathToObstacle(new Cell(0, 0), far, _path));
    }

    [Fact]
    public void NamesWhatBlocksTheWay()
    {
        Draw(WorldType.Island, "......");
        PutRoot(0, 0);
        var (first, second) = (PutObstacle(2, 0), PutObstacle(4, 0));
        Open();
        Assert.Equal(first, Field.FindBlockedEntityByPath(second));
        // The way begins at the first cell out of reach: (1, 0) can still be walked to and is left
        // out.
        Assert.Equal([new Cell(2, 0), new Cell(3, 0), new Cell(4, 0)], Field.FindPathForWaypoints(second));
        Assert.Equal(new Cell(1, 0), Field.GetNearestReachablePosition(new Cell(4, 0), -1, out var distance));
        Assert.Equal(3, distance);
        // The limit is exclusive. The nearest reachable cell is 3 steps away, so a limit of 3
        // finds nothing and gives back the asked cell with distance -1, while a limit of -1
        // searches without bound.
        Assert.Equal(new Cell(4, 0), Field.GetNearestReachablePosition(new Cell(4, 0), 3, out distance));
        Assert.Equal(-1, distance);
    }

    /// <summary>
    /// Forty obstacles on the diagonal from (0, 47) to (39, 8) force a long way round through the
    /// lower right corner.
    /// </summary>
    [Fact]
    public void WalksWithoutAllocating()
    {
        Draw(WorldType.Home, [.. Enumerable.Repeat(new string('.', 48), 48)]);
        PutRoot(0, 0);
        for (var i = 0; i < 40; i++)
            PutObstacle(i, 47 - i);
        var target = PutObstacle(30, 20, 2, 2);
        Open();
        // One search before measuring lets the path list and the buffers grow to their size.
        Search();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Search();
        // Whole-number division: fewer than 100 bytes over the 100 searches still count as 0, but
        // a single object allocated in each search fails.
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / 100);

        void Search()
        {
            Assert.True(Field.FindPath(new Cell(0, 0), new Cell(47, 47), _path, false, true, false).IsSuccess);
            Assert.True(Field.FindPathToObstacle(new Cell(3, 3), target, _path));
            Assert.True(Field.IsReachable(target));
        }
    }
}
