namespace VazuZududuv;

public partial class PrefabView
{
    /// <summary>Everything that has a place in the drawing order, treated alike. Its class tells what it is.</summary>
    public abstract class Renderer
    {
        public abstract int SortingOrder { get; set; }
        public abstract int SortingLayerId { get; set; }
        public virtual ShaderText? Shader => null;
        public virtual void SetMaterial(Material? material) { }
    }

    public abstract class Drawn(Engine.Renderer renderer) : Renderer
    {
        public override int SortingOrder { get => renderer.Order; set => renderer.Order = value; }
        public override int SortingLayerId { get => renderer.SortingLayerId; set => renderer.SortingLayerId = value; }
        public override ShaderText? Shader => renderer.Material?.Shader;
        public override void SetMaterial(Material? material) => renderer.Material = material;
    }

    public sealed class SpriteRenderer(Engine.Renderer renderer) : Drawn(renderer);

    public sealed class MeshRenderer(Engine.Renderer renderer) : Drawn(renderer);

    public sealed class ParticleSystemRenderer(Engine.Renderer renderer) : Drawn(renderer);

    /// <summary>A mask reaches from its back to its front. The order moves both, the layer only the front.</summary>
    public sealed class SpriteMaskRenderer(SpriteMask mask) : Renderer
    {
        public override int SortingOrder
        {
            get => mask.FrontOrder;
            set
            {
                mask.BackOrder += value - mask.FrontOrder;
                mask.FrontOrder = value;
            }
        }

        public override int SortingLayerId { get => mask.FrontSortingLayerId; set => mask.FrontSortingLayerId = value; }
    }

    /// <summary>Hands over every picture, mesh, mask and particle system of the view.</summary>
    public void ForeachRenderer(Action<Renderer> action)
    {
        foreach (var part in _parts)
            if (part.Renderer.Exists())
                action(part.Renderer is Engine.MeshRenderer ? new MeshRenderer(part.Renderer) : new SpriteRenderer(part.Renderer));
        foreach (var mask in _masks)
            if (mask.Exists())
                action(new SpriteMaskRenderer(mask));
        foreach (var particles in _particles)
            if (particles.Exists())
                action(new ParticleSystemRenderer(particles));
    }
}
