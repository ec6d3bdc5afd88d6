namespace VazuZududuv;

/// <summary>Makes the button on its object close the dialog round it.</summary>
public sealed class CloseButton : Behaviour
{
    protected override void OnCreated()
    {
        if (Object.Get<Button>() is { } button && Object.GetInParents<WindowBehaviour>() is { } window)
            button.Init(window.Close, addDefaultSound: true);
    }
}
