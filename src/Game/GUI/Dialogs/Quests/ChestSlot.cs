using System.Numerics;

namespace VazuZududuv;

/// <summary>A chest on a bar of points, the day's or an event's: out of reach, ready to be opened, or empty.</summary>
public abstract class ChestSlot : Behaviour, IGuiBehaviour
{
    const string Reached = "<#8BC94D>";
    const string Far = "<#FFFFFF>";
    const float TooltipScale = 1.1f;

    [Field] protected Image _chestImage = null!;
    [Field] Button _chestButton = null!;
    [Field] SceneObject _activeTransform = null!;
    [Field] SceneObject _doneTransform = null!;
    [Field] SceneObject _rays = null!;
    [Field] Label _progressText = null!;
    [Field] GiftTooltip _tooltipPrototype = null!;
    [Field] SceneObject? _particlesTransform;
    [Field] float _completeScale = 1.2f;
    [Field] float _completeAnimationDuration = 0.33f;
    [Field] float _pickScale = 1.5f;
    [Field] float _pickAnimationDuration = 0.3f;
    [Field] float _hideAnimationDuration = 0.3f;
    [Field] Vector3 _chestTooltipOffset = new(0, 80, 0);

    protected Entity _chestEntity;

    /// <summary>What the player has, what the chest before takes, and what this one takes.</summary>
    protected abstract (int Value, int Previous, int Required) Points { get; }

    protected override void OnCreated() => _chestButton.Init(OnButtonClick, addDefaultSound: true);

    public void InitializeState()
    {
        GiftMotion.Rest(_chestImage);
        _particlesTransform?.Active = false;
        if (!_chestEntity.IsValid())
        {
            _activeTransform.Active = _doneTransform.Active = false;
            OnChestGone();
            return;
        }
        _doneTransform.Active = _chestEntity.Has<IsCollected>();
        _activeTransform.Active = !_doneTransform.Active;
        _rays.Active = _activeTransform.Active && _chestEntity.Has<IsCompleted>();
        if (_rays.Active)
            CompleteAnimation();
        UpdateTextProgress();
    }

    protected virtual void OnChestGone() { }

    public void UpdateTextProgress()
    {
        var (value, previous, required) = Points;
        _progressText.Text = DescribeProgress(value, previous, required);
    }

    /// <summary>Only the chest that is being worked towards shows what the player has.</summary>
    public static string DescribeProgress(int value, int previous, int required) =>
        value >= required ? $"{Reached}{required}</color>" : value >= previous ? $"{Reached}{value}</color>/{required}" : $"{Far}{required}</color>";

    public void UpdateState()
    {
        if (!_chestEntity.IsValid() || _chestEntity.Has<IsCompleted>())
            return;
        if (Points.Value >= Points.Required)
            _chestEntity.Set(new IsCompleted(finalized: false));
        InitializeState();
    }

    public void CompleteAnimation() => GiftMotion.Throb(_chestImage, _completeScale, _completeAnimationDuration);

    public abstract void OnButtonClick();

    protected void ShowTooltip(ObjectsSet reward, string header)
    {
        if (reward.Count > 0)
            Pool.GetInstance(_tooltipPrototype, Object).Show(reward, header, Object, _chestTooltipOffset, null, TooltipScale, checkBounds: true);
    }

    protected void Burst(Action onGone)
    {
        _particlesTransform?.Active = true;
        GiftMotion.Burst(_chestImage, _pickScale, _pickAnimationDuration, _hideAnimationDuration, onGone);
    }

    public void DebugDoneClick()
    {
        _chestEntity.Remove<IsCollected>();
        InitializeState();
    }

    protected override void OnDisabled() => GiftMotion.Rest(_chestImage);
}
