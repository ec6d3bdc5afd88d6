/*
 * Plays dust over an entity, with one particle system for the first patch and copies of it for the
 * rest of a large footprint. Show clears the last use, lays out the copies, plays them and fades
 * the planks in. Hide ends this, and IsActive tells whether anything is left to see.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>One cloud of dust, with planks that lean on larger buildings.</summary>
public class BuildingDustItem : Behaviour
{
    [Field] ParticleSystem? particles;
    [Field] SpriteRenderer? planks;

    /// <summary>The cells that one cloud covers; larger objects get more clouds.</summary>
    [Field] Vector2 _baseSize = new(5);

    readonly List<ParticleSystem> _additionalParticles = [];

    /// <summary>Something of it can still be seen.</summary>
    public bool IsActive => planks is { Color.A: > 0 } || particles.Exists() && particles.IsAlive();

    public void Show(Entity entity)
    {
        var withPlanks = !(entity.Match(out BuildingPrefabLazyLoad look) && look.Settings is { NoBuildingPlanks: true });
        // A piece that went to the pool with its building was never hidden.
        Hide();
        if (entity.Match(out Size size))
        {
            withPlanks &= size.x >= 3 && size.y >= 3;
            AddAdditionalParticles(size);
        }
        particles?.Play();
        foreach (var copy in _additionalParticles)
            if (copy.Object.Active)
                copy.Play();
        if (planks == null)
            return;
        Utils.SetAlpha(planks, 0);
        planks.DOAlpha(withPlanks ? 1 : 0);
    }

    void AddAdditionalParticles(Size size)
    {
        // A base side below 1 would be floored to 0 and then divided by.
        if (particles == null || Game.FieldView is not { } field || _baseSize.X < 1 || _baseSize.Y < 1)
            return;
        // Only the longer side gets more clouds, unless both are equal. With a base of 5, a size
        // of 7 by 3 gives 2 columns and 1 row, so one copy; 10 by 10 gives 2 by 2, so three.
        var columns = size.x >= size.y ? (int)MathF.Ceiling(size.x / MathF.Floor(_baseSize.X)) : 1;
        var rows = size.y >= size.x ? (int)MathF.Ceiling(size.y / MathF.Floor(_baseSize.Y)) : 1;
        var first = particles.Object.LocalPosition;
        for (var x = 0; x < columns; x++)
            for (var y = 0; y < rows; y++)
                if (x + y > 0)
                    TakeCopy().LocalPosition = first + new Vector3(field.FieldToWorldPosition(new Vector2((int)_baseSize.X * x, (int)_baseSize.Y * y)), 0);
    }

    ParticleSystem? GetInactiveParticle() => _additionalParticles.Find(static copy => !copy.Object.Active);

    SceneObject TakeCopy()
    {
        var copy = GetInactiveParticle();
        if (copy == null)
            _additionalParticles.Add(copy = SceneObject.Copy(particles!, Object));
        copy.Object.Active = true;
        return copy.Object;
    }

    public void Hide()
    {
        particles?.Stop();
        // Copies vanish at once while the first system is only stopped, so IsActive needn't ask
        // them.
        foreach (var copy in _additionalParticles)
            copy.Object.Active = false;
        planks?.DOAlpha(0);
    }
}
