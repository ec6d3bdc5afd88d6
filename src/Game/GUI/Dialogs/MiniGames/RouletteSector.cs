namespace VazuZududuv;

/// <summary>A sector of the wheel, drawn upright with its tip in the hub: an argument and its points.</summary>
public class RouletteSector : Behaviour, IGuiBehaviour
{
    [Field] Image _wedge = null!;
    [Field] SceneObject _leftSpoke = null!;
    [Field] SceneObject _rightSpoke = null!;
    [Field] SceneObject _face = null!;
    [Field] Label _points = null!;

    /// <summary>What is said when the wheel rests on it.</summary>
    [Field, Key(KeyKind.Text)] public string Line = "";

    public void Show(int index, int sectors, int points)
    {
        var width = 360f / sectors;
        Object.LocalAngle = -Roulette.RestAngle(index, sectors);
        _wedge.FillAmount = 1f / sectors;
        _wedge.Object.LocalAngle = _leftSpoke.LocalAngle = width / 2;
        _rightSpoke.LocalAngle = -width / 2;
        _points.Text = Strings.Number(points);
    }

    public void Highlight()
    {
        Object.SiblingIndex = Object.Parent!.ChildCount - 1;
        _face.ScaleTo(1.5f, 0.3f).Ease(EaseKind.SineOut).WhenDone(() => _face.ScaleTo(1, 0.2f).Ease(EaseKind.SineIn));
    }
}
