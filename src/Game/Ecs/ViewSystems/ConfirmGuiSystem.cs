namespace VazuZududuv;

public partial class World
{
    /// <summary>An object that is being moved has buttons over it.</summary>
    void ConfirmGuiSystem()
    {
        // A window that came up in the same frame takes the place of the purchase.
        Group<Move, WithAny<BuildingBalance, DecorBalance>, Without<ConfirmGui>>().ForeachDeprecated(static _ =>
        {
            if (Game.FieldView is { IsSellMode: true } field && Game.Gui!.WindowManager.HasAnyWindow())
                field.CancelBuild();
        });
        Group<Move>().AddView<ConfirmGui>(static entity =>
        {
            var buttons = Pool.GetInstance(Game.Gui!.CreateButtonsTemplate, Game.FieldView!.Gui!.ContainerTop);
            buttons.Show(entity);
            return buttons;
        });
        Group<InStorage, ConfirmGui>().ForeachDeprecated(static entity => ConfirmGui.TakeOff(entity));
    }
}
