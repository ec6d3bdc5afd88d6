namespace VazuZududuv.Actions;

/// <summary>Bells ring one after another, while the dialogue goes on.</summary>
public class BellAction : CompletableAction
{
    /// <summary>Without any it is the whole evening call.</summary>
    [Field] string[] _islands = [];

    protected override void OnBegin() => EveningCall.Ring(_islands.Length > 0 ? _islands : EveningCall.Islands);
}
