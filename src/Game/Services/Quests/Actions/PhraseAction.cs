using System.Numerics;

namespace VazuZududuv.Actions;

/// <summary>A person of the story says a line, and the player taps it away.</summary>
public class PhraseAction : CompletableAction
{
    /// <summary>The speaker's settings.</summary>
    public Guid character;
    public string id = "";
    public Orientation orientation = Orientation.Right;

    protected override void OnBegin()
    {
        // The panel stays empty, so the dialogue goes on with its next step.
        if (!Game.Settings.TryGet(character, out Entity speaker))
        {
            Log.Error($"The phrase \"{id}\" is left out: there is no character {character}.");
            return;
        }
        Game.CurrentWorld.Group<Select, Obstacle>().ForeachDeprecated(static entity => entity.Remove<Select>());
        Game.Gui!.Character.Show(Entity, speaker, Strings.Get("dialogs/" + id), needClick: true, orientation, Vector2.Zero, CanBeSkipped);
    }

    /// <summary>A quest speaks its last lines when it no longer runs, so its design is asked.</summary>
    bool CanBeSkipped => !(Entity.Match(out Quest quest) && Game.Quests.GetQuestSettings(quest) is { ShowSkipButton: false });

    protected override void OnUpdate()
    {
        if (Game.Gui!.Character.IsEmpty)
            base.OnUpdate();
    }
}
