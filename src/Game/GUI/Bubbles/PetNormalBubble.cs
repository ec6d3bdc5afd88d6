namespace VazuZududuv;

/// <summary>Tells a pet's name, its kind and how much energy it has gathered.</summary>
public class PetNormalBubble : Bubble
{
    [Field] Label nameText = null!;
    [Field] Label typeText = null!;
    [Field] Label energyText = null!;

    protected override void Init()
    {
        if (!Entity.Match(out ID id, out Link link, out PetDescription description) || !link.Entity.Match(out Pet pet))
            return;
        nameText.Key = "buildings/" + id.Value;
        typeText.Key = "gui/pet/" + description.Type;
        energyText.Text = $"{Strings.Number(pet.Energy)} / {Strings.Number(description.MaxEnergy)}";
    }
}
