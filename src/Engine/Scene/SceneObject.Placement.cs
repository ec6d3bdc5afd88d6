using System.Numerics;

namespace Engine;

/// <summary>
/// Where an object stands. Local values are relative to the parent; y grows upwards, angles are degrees and count
/// against the clock. Depth never decides what is drawn in front: sorting layers, orders and the tree do.
/// </summary>
public sealed partial class SceneObject
{
    Vector3 _position;
    Vector3 _angles;
    Vector3 _scale = Vector3.One;
    Matrix4x4 _localToWorld = Matrix4x4.Identity;

    // Never set on an object whose parent has it: whoever is up to date has parents that are, too.
    bool _moved = true;

    /// <summary>Rises whenever the object, or anything above it, was moved and looked at again.</summary>
    internal int PlacementVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get
        {
            if (Gui != null)
                EnsurePlaced();
            return _position;
        }
        set
        {
            if (LocalPosition == value)
                return;
            if (Gui != null)
                Gui.AnchoredPosition += (value - _position).XY();
            _position = value;
            MarkMoved();
        }
    }

    /// <summary>Rotation about x, y and z as plain numbers: 270 stays 270, and a spin may pass 360.</summary>
    public Vector3 LocalAngles
    {
        get => _angles;
        set
        {
            if (_angles == value)
                return;
            _angles = value;
            MarkMoved();
        }
    }

    /// <summary>The turn in the picture's plane, in degrees.</summary>
    public float LocalAngle
    {
        get => _angles.Z;
        set => LocalAngles = _angles with { Z = value };
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            MarkMoved();
        }
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            EnsurePlaced();
            return _localToWorld;
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = _parent == null ? value : _parent.WorldToLocal(value);
    }

    public Vector2 LocalToWorldPoint(Vector2 point) => Vector3.Transform(new Vector3(point, 0), LocalToWorld).XY();

    public Vector3 WorldToLocal(Vector3 point) => Vector3.Transform(point, WorldToLocalMatrix);

    public Vector2 WorldToLocal(Vector2 point) => WorldToLocal(new Vector3(point, 0)).XY();

    /// <summary>
    /// The way back from the world. An axis that was scaled to nothing counts as unscaled, so the matrix always exists:
    /// designers flatten z, and closing panels pass through zero.
    /// </summary>
    public Matrix4x4 WorldToLocalMatrix
    {
        get
        {
            var matrix = LocalToWorld;
            if (Matrix4x4.Invert(matrix, out var inverse))
                return inverse;
            if (matrix is { M31: 0, M32: 0, M33: 0 })
                matrix.M33 = 1;
            if (matrix is { M21: 0, M22: 0, M23: 0 })
                matrix.M22 = 1;
            if (matrix is { M11: 0, M12: 0, M13: 0 })
                matrix.M11 = 1;
            return Matrix4x4.Invert(matrix, out inverse) ? inverse : Matrix4x4.CreateTranslation(-matrix.Translation);
        }
    }

    internal void EnsurePlaced()
    {
        if (!_moved)
            return;
        _parent?.EnsurePlaced();
        if (Gui != null)
        {
            var rect = Gui.ArrangedRect;
            _position = new Vector3(Gui.Arrange(), _position.Z);
            if (Gui.ArrangedRect != rect)
                SizeChanged();
        }
        var local = LocalMatrix();
        _localToWorld = _parent == null ? local : local * _parent._localToWorld;
        _moved = false;
        PlacementVersion++;
    }

    Matrix4x4 LocalMatrix()
    {
        Matrix4x4 matrix;
        if (_angles == Vector3.Zero)
        {
            matrix = Matrix4x4.Identity;
            matrix.M11 = _scale.X;
            matrix.M22 = _scale.Y;
            matrix.M33 = _scale.Z;
        }
        else
        {
            const float radians = MathF.PI / 180;
            matrix = Matrix4x4.CreateScale(_scale);
            if (_angles.X != 0 || _angles.Y != 0)
                matrix *= Matrix4x4.CreateRotationX(_angles.X * radians) * Matrix4x4.CreateRotationY(_angles.Y * radians);
            matrix *= Matrix4x4.CreateRotationZ(_angles.Z * radians);
        }
        matrix.Translation = Gui == null ? _position : _position + new Vector3(Gui.Shift, 0);
        return matrix;
    }

    /// <summary>Gives the object the local values that show it as the matrix says, below its present parent.</summary>
    void PlaceInWorld(Matrix4x4 world)
    {
        var local = _parent == null ? world : world * _parent.WorldToLocalMatrix;
        var (x, y) = (new Vector2(local.M11, local.M12), new Vector2(local.M21, local.M22));

        // What is mirrored has a negative x scale, whichever way it came to that.
        var side = x.X * y.Y < x.Y * y.X ? -1 : 1;
        var direction = x != Vector2.Zero ? x * side : new Vector2(y.Y, -y.X);
        _scale = new Vector3(x.Length() * side, y.Length(), new Vector3(local.M31, local.M32, local.M33).Length());
        _angles = new Vector3(0, 0, MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI);
        MarkMoved();
        LocalPosition = local.Translation;
    }

    internal void MarkMoved()
    {
        if (_moved)
            return;
        _moved = true;
        if (LayoutCount > 0)
            GuiLayout.MarkMoved(this);
        foreach (var child in _children)
            child.MarkMoved();
    }
}

public static class VectorExtensions
{
    public static Vector2 XY(this Vector3 vector) => new(vector.X, vector.Y);

    /// <summary>Its direction, with the length 1; zero when it is too short to have one.</summary>
    public static Vector2 Unit(this Vector2 vector) => vector.Length() > 1e-5f ? Vector2.Normalize(vector) : Vector2.Zero;
}
