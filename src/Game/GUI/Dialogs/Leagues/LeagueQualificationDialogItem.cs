namespace VazuZududuv;

/// <summary>One league in the row of all; the player's own is lit.</summary>
public class LeagueQualificationDialogItem : Behaviour, IGuiBehaviour
{
    static readonly Color activeColor = Color.FromBytes(0xff, 0xcf, 0x02, 255), inactiveColor = Color.White;

    [Field] SceneObject activeTransform = null!;
    [Field] Label text = null!;

    public void SetActive(bool isActive) => (activeTransform.Active, text.Color) = (isActive, isActive ? activeColor : inactiveColor);
}
