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

        /// <summary>Masks and particles keep their looks.</summary>
        public virtual Color Color { set { } }
    }

    public abstract class Drawn : Renderer
    {
        public Engine.Renderer Renderer { get; internal set; } = null!;

        public override int SortingOrder { get => Renderer.Order; set => Renderer.Order = value; }
        public override int SortingLayerId { get => Renderer.SortingLayerId; set => Renderer.SortingLayerId = value; }
        public override ShaderText? Shader => Renderer.Material?.Shader;
        public override void SetMaterial(Material? material) => Renderer.Material = material;
    }

    public sealed class SpriteRenderer : Drawn
    {
        public override Color Color { set => Renderer.Color = value; }
    }

    public sealed class TexturePackerRenderer : Drawn
    {
        public override Color Color { set => Renderer.Color = value; }
    }

    public sealed class MeshRenderer : Drawn
    {
        public override Color Color { set => Renderer.OwnMaterial.Color = value; }
    }

    public sealed class ParticleSystemRenderer : Drawn;

    /// <summary>A mask reaches from its back to its front. The order moves both, the layer only the front.</summary>
    public sealed class SpriteMaskRenderer : Renderer
    {
        public SpriteMask Mask { get; internal set; } = null!;

        public override int SortingOrder
        {
            get => Mask.FrontOrder;
            set
            {
                Mask.BackOrder += value - Mask.FrontOrder;
                Mask.FrontOrder = value;
            }
        }

        public override int SortingLayerId { get => Mask.FrontSortingLayerId; set => Mask.FrontSortingLayerId = value; }
    }

    // All views share these. They point at something only while an action runs.
    static readonly SpriteRenderer _spriteAdapter = new();
    static readonly TexturePackerRenderer _packedAdapter = new();
    static readonly MeshRenderer _meshAdapter = new();
    static readonly ParticleSystemRenderer _particlesAdapter = new();
    static readonly SpriteMaskRenderer _maskAdapter = new();

    /// <summary>
    /// Hands over every picture, mesh, mask and particle system of the view. The action neither keeps what it is given nor
    /// walks the renderers of a view itself.
    /// </summary>
    public void ForeachRenderer(Action<Renderer> action)
    {
        foreach (var part in _parts)
            Hand(part.Renderer, part.Renderer switch
            {
                Engine.MeshRenderer => _meshAdapter,
                Flow.TexturePackerRenderer => _packedAdapter,
                _ => _spriteAdapter,
            });
        foreach (var mask in _masks)
            if (mask.Exists())
            {
                _maskAdapter.Mask = mask;
                action(_maskAdapter);
                _maskAdapter.Mask = null!;
            }
        foreach (var particles in _particles)
            Hand(particles, _particlesAdapter);

        void Hand(Engine.Renderer renderer, Drawn adapter)
        {
            if (!renderer.Exists())
                return;
            adapter.Renderer = renderer;
            action(adapter);
            adapter.Renderer = null!;
        }
    }

    /// <summary>Puts the view into the drawing order. The last two digits stay the template's: they order its parts.</summary>
    public void SortAt(Entity entity, Position position, Size size)
    {
        var order = Field.GetSortingOrder(position, size) + (entity.Match(out SortingOffset offset) ? 100 * offset.Offset : 0);
        ForeachRenderer(renderer => renderer.SortingOrder = order + (renderer.SortingOrder % 100 + 100) % 100);
    }
}
