namespace VazuZududuv;

/// <summary>A figure that belongs to no entity. It passes the time whenever it is shown.</summary>
public class CharacterView : ViewWithWeightAnimations
{
    /// <summary>It begins a frame after it was switched on, when its animator is sure to be there.</summary>
    bool _isRestartPending;

    protected override void OnEnabled() => _isRestartPending = true;

    protected override void OnDisabled() => _isRestartPending = false;

    protected override void OnFrame()
    {
        if (!_isRestartPending)
            return;
        _isRestartPending = false;
        PlayIdle();
    }
}
