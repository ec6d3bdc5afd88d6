using System.Numerics;

namespace VazuZududuv;

/// <summary>Makes its element grow and shrink with the field as the camera zooms.</summary>
public sealed class ScalingGUI : Behaviour, IGuiBehaviour
{
    /// <summary>The element has its template's size when the camera's is one over this.</summary>
    const float ReferenceZoom = 0.14f;

    ITarget? _target;
    Vector3 _defaultScale;

    protected override void OnCreated() => _defaultScale = Object.LocalScale;

    public void SetTarget(ITarget target)
    {
        _target = target;
        Scale();
    }

    protected override void OnFrameEnd() => Scale();

    void Scale()
    {
        if (_target != null && _target.IsValid())
            Object.LocalScale = new Vector3(_defaultScale.X / Camera.Main!.Size / ReferenceZoom);
    }
}
