namespace VazuZududuv.Tutorial;

/// <summary>A pause in which nothing can be touched.</summary>
public class WaitAction : Tutorial
{
    [Field] float _time;

    protected override void OnBegin() => SetRaycasts(false);

    protected override void OnUpdate()
    {
        if (Age >= _time)
            Complete();
    }

    protected override void OnEnd() => SetRaycasts(true);
}
