namespace VazuZududuv;

/// <summary>The object with this tag can be reached. Of several the last one decides.</summary>
public class ObjectFoundCondition : BaseCondition
{
    [Field] string _tag = "";

    public string Tag { get => _tag; init => _tag = value; }

    public override bool IsTrue()
    {
        var isFound = false;
        if (Game.FieldView is { } field)
            foreach (var (entity, tag) in Game.CurrentWorld.Group().Enumerate<ObjectTag>())
                if (tag.Tag == _tag)
                    isFound = field.IsReachable(entity);
        return isFound;
    }
}
