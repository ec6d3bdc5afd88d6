namespace VazuZududuv;

public partial class World
{
    /// <summary>An object that is being moved has buttons over it.</summary>
    void ConfirmGuiSystem()
    {
        Group<Move>().AddView<ConfirmGui>(static entity =>
        {
            var buttons = Pool.GetInstance(Game.Gui!.CreateButtonsTemplate, GameBehaviour.GuiContainer);
            buttons.Show(entity);
            return buttons;
        });
        Group<InStorage>().ForeachDeprecated<ConfirmGui>(static (entity, buttons) =>
        {
            buttons.Close();
            entity.Remove<ConfirmGui>();
        });
    }
}
