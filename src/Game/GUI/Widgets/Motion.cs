using System.Numerics;

namespace VazuZududuv;

/// <summary>The small movements that all dialogs share.</summary>
public static class Motion
{
    const float Seconds = 0.3f;

    /// <summary>Cards follow each other quickly; however many there are, the last one begins within 0.4 s.</summary>
    public static void Deal(IReadOnlyList<Behaviour> cards) => Appear(cards, Math.Min(0.05f, 0.4f / cards.Count), EaseKind.CubicOut);

    /// <summary>Rewards swell out of nothing, one after another.</summary>
    public static void Pop(IReadOnlyList<Behaviour> rewards) => Appear(rewards, Math.Min(0.18f, 0.7f / rewards.Count), new Engine.Ease(EaseKind.BackOut, Amplitude: 2.6f));

    /// <summary>Three shakes say no.</summary>
    public static void Refuse(SceneObject item)
    {
        Tween.CompleteAll(item);
        var rest = item.Gui!.AnchoredPosition;
        Tween.Start(item, Seconds, t => item.Gui.AnchoredPosition = t < 1 ? rest + new Vector2(8 * MathF.Sin(t * 3 * MathF.Tau), 0) : rest).Ease(EaseKind.Linear).Unscaled();
    }

    static void Appear(IReadOnlyList<Behaviour> items, float gap, Engine.Ease ease)
    {
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Object.LocalScale = new Vector3(0, 0, 1);
            items[i].Object.ScaleTo(1, Seconds).Ease(ease).Delay(i * gap).Unscaled();
        }
    }
}
