/*
 * Tests the world's record of changes to its saved state, which a Log object given to the World
 * collects. Each change passes its caller's name, file and line explicitly, so the resulting text
 * does not depend on where this code lies. ToString writes one line per change, oldest first, and
 * takes a limit on length.
 */
namespace Tests;

using World = Flow.World;

public class LogTests : FlowTest
{
    [Fact]
    public void ChangesOfTheSavedStateAreToldWithTheirCaller()
    {
        var log = new Flow.Log();
        var world = new World { Log = log };
        // The folder "ASSETS" is found despite its capitals, everything up to it is cut, and
        // backslashes become slashes. A path without such a folder stays whole, and a missing one
        // is written as null without a line number.
        const string file = @"C:\build\ASSETS\Scripts\Field.cs";
        var entity = world.CreateEntity();
        entity.Add(new Position(), "Build", file, 1);
        entity.Add(new Size(), "Build", file, 2);
        entity.Set(new Position(), "Move", "/elsewhere/Field.cs", 3);
        // The first element brings the list with it and the last takes it along, so one call gives
        // two lines: list before element on adding, element before list on removing.
        entity.Add(new Goal(1), "Begin", file, 4);
        entity.Remove(new Goal(1), "End", file, 5);
        // The entity has no Settings, yet the attempt is recorded.
        entity.Remove<Settings>("Repair", null, 6);
        entity.Destroy(false, "Sell", file, 7);
        entity.Add(new Serializable("Buildings"), "Build", file, 8);
        entity.Destroy(true, "Sell", file, 9);
        // The entity is already destroyed, so no line appears for this.
        entity.Add(new Position(), "TooLate", file, 10);
        Assert.Equal("""
            Build(Add Position) at Scripts/Field.cs:1
            Move(Set Position) at /elsewhere/Field.cs:3
            Begin(Add Goal) at Scripts/Field.cs:4
            Begin(Add Goal 0) at Scripts/Field.cs:4
            End(Remove Goal 0) at Scripts/Field.cs:5
            End(Remove Goal) at Scripts/Field.cs:5
            Repair(Remove Settings) at null
            Sell(DestroyPrepare) at Scripts/Field.cs:7
            Sell(Destroy) at Scripts/Field.cs:9

            """, log.ToString(1024));
        // The limit does not count the line break. The Repair line has exactly 31 characters; the
        // others are all longer and are left out.
        Assert.Equal("Repair(Remove Settings) at null\n", log.ToString(31));
        log.Clear();
        Assert.Equal("", log.ToString(1024));
    }

    [Fact]
    public void TheLatestHundredAreKept()
    {
        var log = new Flow.Log();
        var entity = new World { Log = log }.CreateEntity();
        for (var i = 0; i < 150; i++)
            entity.Set(new Position(), "Step", "a", i);
        // Of the steps 0 to 149 the last hundred are 50 to 149. The text ends with a line break,
        // so splitting gives an empty 101st part and the latest step is the last but one.
        var lines = log.ToString(int.MaxValue).Split('\n');
        Assert.Equal((101, "Step(Set Position) at a:50", "Step(Set Position) at a:149"), (lines.Length, lines[0], lines[^2]));
    }
}
