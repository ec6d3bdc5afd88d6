namespace VazuZududuv.Actions;

/// <summary>The picture of the supper follows when the dialogue is over.</summary>
public class SupperAction : CompletableAction
{
    protected override void OnBegin() => SingletonWindowBehaviour.GetInstance<SupperDialog>().Open();
}
