namespace VazuZududuv;

/// <summary>A step's mark on a track. It names its points until they are reached.</summary>
public class GoldPassDialogProgress : Behaviour, IGuiBehaviour
{
    [Field] Label? text;
    [Field] SceneObject? activeTransform;

    int needPoints;

    public void Init(int currentPoints, int needPoints)
    {
        this.needPoints = needPoints;
        text?.Text = Strings.Number(needPoints);
        Refresh(currentPoints);
    }

    public void Refresh(int currentPoints)
    {
        activeTransform?.Active = currentPoints >= needPoints;
        text?.Object.Active = currentPoints < needPoints;
    }
}
