using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Draws the shadows of meshes into its camera's texture, once for each time that it is switched on. Materials find the
/// texture as "_ShadowTex", and the way from the world into it as "_ShadowMatrix".
/// </summary>
public sealed class CameraShadow : Behaviour, ICameraEffect
{
    /// <summary>From a picture that runs from -1 to 1 to a texture that runs from 0 to 1.</summary>
    static readonly Matrix4x4 biasMatrix = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    /// <summary>What throws shadows, and what shadows fall on: everything below these.</summary>
    [Field] public SceneObject? shadows;
    [Field] public SceneObject? receivers;
    [Field] public Material? shadowMaterial;
    [Field] public Material? cutMaterial;
    [Field] float blurAmount = 2;

    readonly List<MeshRenderer> filters = [];
    Material? blurMaterial;
    Camera? cam;

    protected override void OnFrameEnd()
    {
        if (!cam.Exists())
            cam = Object.Get<Camera>();
        if (cam == null)
            return;
        if (receivers != null)
            Draw(receivers, cutMaterial);
        if (shadows != null)
            Draw(shadows, shadowMaterial);
        Material.SetGlobal("_ShadowMatrix", cam.WorldToCamera * cam.Projection * biasMatrix);
        Material.SetGlobal("_ShadowTex", cam.Target);
    }

    /// <summary>Adds every mesh below the object to the camera's next picture, in this material.</summary>
    public void Draw(SceneObject transform, Material? material)
    {
        filters.Clear();
        filters.AddRange(transform.GetAllInChildren<MeshRenderer>());
        foreach (var filter in filters)
            if (filter.Mesh is { } mesh)
                for (var i = 0; i < mesh.SubMeshes.Length; i++)
                    cam!.DrawMesh(mesh, i, filter.Object.LocalToWorld, material);
    }

    public void Render(RenderTexture source, RenderTexture? destination)
    {
        if (destination == null || blurAmount <= 0)
        {
            Graphics.Copy(source, destination);
            return;
        }
        blurMaterial ??= new Material("Custom/Blur");
        blurMaterial.Set("_BlurAmount", blurAmount);
        var half = new RenderTexture(destination.Width, destination.Height);
        Graphics.Copy(source, half, blurMaterial, pass: 1);
        Graphics.Copy(half, destination, blurMaterial, pass: 1);
        half.Destroy();

        // Not now, for the cameras are still at work.
        Engine.Stage.Post(() => Object.Active = false);
    }
}
