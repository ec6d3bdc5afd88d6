namespace VazuZududuv;

// Not built yet.
/// <summary>A resource's picture and an amount of it. It has no magnifier, and its styles are colours only.</summary>
public class ResourceGui : Behaviour, IGuiBehaviour
{
    public enum Style { None, Need, Add, RemoveWithMinus, Remove, No }

    const string Enough = "#4f9a2a";
    const string Short = "#e0364c";

    [Field] public EntityImage image = null!;
    [Field] public Label text = null!;

    public void Init(Guid resource, int count, Style mode)
    {
        image.Init(resource);
        var number = Strings.Number(count);
        text.Text = mode switch
        {
            Style.Add => "+" + number,
            Style.RemoveWithMinus => "-" + number,
            Style.No => Paint(number, Short),
            Style.Need when !Resource.Has(resource, count) => Paint(number, Short),
            _ => number,
        };
    }

    /// <summary>Shows "held/needed", with what is held in green or red.</summary>
    public void InitHeld(Guid resource, int needed)
    {
        image.Init(resource);
        var held = Resource.GetValue(resource);
        text.Text = $"{Paint(Strings.Number(held), held >= needed ? Enough : Short)}/{Strings.Number(needed)}";
    }

    static string Paint(string words, string color) => $"<{color}>{words}</color>";
}
