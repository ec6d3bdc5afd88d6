using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The track of a pass: a bar with a mark for each threshold, the paid row above it and the free row below. Lengths are in
/// the track's own units, of which a step has <see cref="_step"/>; on the screen every track's step is equally wide.
/// </summary>
public class PassTrack : Behaviour, IGuiBehaviour
{
    const float StepPixels = 226;
    const float FirstMark = 184;

    /// <summary>The fill ends behind the far rim of the mark that it has reached.</summary>
    const float FirstFill = 218;

    [Field] float _step = 275;

    /// <summary>What bar and full fill measure beyond one step for each threshold.</summary>
    [Field] float _barBeyond = 222, _fillBeyond = 83;

    /// <summary>Columns after the last step, for what the owner puts there.</summary>
    [Field] int _endColumns;
    [Field] ScrollView rewardScroll = null!;
    [Field] SceneObject progressTransform = null!;
    [Field] SceneObject progressBarTransform = null!;
    [Field] SceneObject circlesTransform = null!;
    [Field] SceneObject checksTransform = null!;
    [Field] GoldPassDialogProgress circleProgressTemplate = null!;
    [Field] GoldPassDialogProgress textProgressTemplate = null!;

    readonly List<GoldPassDialogProgress> progressItems = [];
    List<int> _thresholds = [];

    float Unit => StepPixels / _step;

    /// <summary>Where the track's units begin in what scrolls.</summary>
    float Origin => progressTransform.Parent!.Gui!.AnchoredPosition.X;

    public void Init(List<int> thresholds, int points)
    {
        _thresholds = thresholds;
        SetWidth(progressTransform, (_step * thresholds.Count + _barBeyond) * Unit);
        SetWidth(rewardScroll.Content!, Origin + FirstMark * Unit + (thresholds.Count + _endColumns - 0.5f) * StepPixels);
        progressItems.Clear();
        progressItems.AddRange(FillRow(circlesTransform, circleProgressTemplate, thresholds.Count, (mark, i) => mark.Init(points, thresholds[i])));
        progressItems.AddRange(FillRow(checksTransform, textProgressTemplate, thresholds.Count, (mark, i) => mark.Init(points, thresholds[i])));
        SetProgressBarSize(points);
    }

    /// <summary>Gives a row of the track one slot for each step.</summary>
    public List<T> FillRow<T>(SceneObject row, T template, int steps, Action<T, int> show) where T : Behaviour =>
        row.Fill(template, Enumerable.Range(0, steps), (slot, i) =>
        {
            Place(slot.Object, i);
            show(slot, i);
        });

    public void Place(SceneObject item, int column) => item.Gui!.AnchoredPosition = new Vector2((FirstMark + _step * column) * Unit, 0);

    public void Refresh(int points)
    {
        SetProgressBarSize(points);
        foreach (var mark in progressItems)
            mark.Refresh(points);
    }

    /// <summary>Brings the end of the fill to the middle of the view.</summary>
    public void ScrollToFill()
    {
        var (content, view) = (rewardScroll.Content!.Gui!, rewardScroll.Viewport!.Gui!.Size.X);
        var x = Math.Clamp(Origin + progressBarTransform.Gui!.SizeDelta.X - view / 2, 0, Math.Max(content.SizeDelta.X - view, 0));
        content.AnchoredPosition = content.AnchoredPosition with { X = -x };
    }

    /// <summary>The step that the player is leaving behind: -1 before the first, and never the last.</summary>
    public static int GetRewardIndex(List<int> thresholds, int points) => Math.Min(CountReached(thresholds, points), thresholds.Count - 1) - 1;

    /// <summary>How far the player is on his way to the next threshold. Beyond the last one the last span stays full.</summary>
    public static (int Value, int Span) GetSpan(List<int> thresholds, int points)
    {
        var index = GetRewardIndex(thresholds, points);
        var from = index < 0 ? 0 : thresholds[index];
        var span = thresholds[index + 1] - from;
        return (Math.Min(points - from, span), span);
    }

    public float GetFillWidth(List<int> thresholds, int points)
    {
        var (full, last) = (_step * thresholds.Count + _fillBeyond, CountReached(thresholds, points) - 1);
        if (last < 0 || points > thresholds[^1])
            return last < 0 ? 0 : full;
        var share = last == thresholds.Count - 1 ? 0 : (float)(points - thresholds[last]) / (thresholds[last + 1] - thresholds[last]);
        return Math.Min(full, FirstFill + _step * (last + share));
    }

    static int CountReached(List<int> thresholds, int points)
    {
        var count = 0;
        while (count < thresholds.Count && thresholds[count] <= points)
            count++;
        return count;
    }

    void SetProgressBarSize(int points)
    {
        var width = GetFillWidth(_thresholds, points);
        progressBarTransform.Active = width > 0;
        SetWidth(progressBarTransform, width * Unit);
    }

    static void SetWidth(SceneObject item, float width) => item.Gui!.SizeDelta = item.Gui.SizeDelta with { X = width };
}
