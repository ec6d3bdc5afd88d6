namespace VazuZududuv;

/// <summary>An element over the field whose size can be set from outside.</summary>
public interface IFieldGuiScaler
{
    void UpdateScale(float scale);
}
