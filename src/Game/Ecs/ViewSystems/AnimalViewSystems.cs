/*
 * Drives what floats over animals and pets as they are tapped, rest or grow hungry.
 * AnimalViewSystem hangs and removes panels by Timer and Select, and passes taps on to the view.
 * PetViewSystem mirrors selection into the view, then sends pets without a Timer through StepPet,
 * which acts on their state. Both bracket a selection with StartWaiting and StopWaiting.
 */
namespace VazuZududuv;

public partial class World
{
    /// <summary>A hungry animal always shows its panel, a resting one only while it is selected.</summary>
    void AnimalViewSystem()
    {
        if (Game.CurrentWorldType == WorldType.Home && Game.Gui != null)
            Group<AnimalBalance, AnimalView, Without<BaseFieldGui>, WithAny<Select.Added, Without<Timer>>>()
                .ForeachDeprecated(static entity => entity.Add(new BaseFieldGui(AnimalGui.ShowOver(entity))));
        // Select keeps an animal out of this group, so a resting one loses its panel only once it
        // is deselected.
        Group<AnimalBalance, Timer, Without<Select>>().ForeachDeprecated<BaseFieldGui>(static (entity, panel) =>
        {
            if (entity.Match(out PrefabView view))
                view.ResetRGB();
            panel.Hide();
            entity.Remove<BaseFieldGui>();
        });

        Group<AnimalBalance, Select.Added, Walk>().ForeachDeprecated<AnimalView>(static (entity, view) =>
        {
            StartWaiting(entity);
            view.OnTapped();
            if (entity.Match(out BaseFieldGui panel) && panel.Gui is AnimalGui gui)
                gui.BringToFront();
        });
        // A second tap ends the selection and begins it anew in one step.
        Group<AnimalBalance, Select.Removed, Without<Select>>().ForeachDeprecated(static entity => StopWaiting(entity));
    }

    void PetViewSystem()
    {
        if (Game.Gui == null)
            return;
        Group<Select.Removed>().ForeachDeprecated<PetView>(static (entity, view) =>
        {
            view.OnDeselect();
            StopWaiting(entity);
        });
        // Collecting selects a pet later in the step than this, and feeding takes its panel away.
        Group<Select, WithAny<Select.Added, Without<PetNormalBubble, AnimalGui>>>().ForeachDeprecated<PetView>(static (entity, view) =>
        {
            view.OnSelect();
            if (StartWaiting(entity))
                view.PlayIdle();
        });
        Group<Without<Timer>>().ForeachDeprecated<PetView>(static (entity, view) => StepPet(entity, view));
    }

    static void StepPet(Entity entity, PetView view)
    {
        // The state belongs to the pet's own entity, while the panel and the sessions hang on the
        // entity of the view.
        if (!view.PetEntity.Match(out Pet pet))
            return;
        switch (pet.State)
        {
            case Pet.Fresh when !entity.Has<Multi<GenerateSession>>():
                Feeding.OnPetEmptied(view);
                break;
            case Pet.Ready when !entity.Has<AnimalGui>():
                view.OnDeselect();
                entity.Add(AnimalGui.ShowOver(entity));
                break;
            case Pet.Full:
                // Full only passes to Ready here. The panel follows in a later run, since the
                // switch handles one state per call.
                view.PetEntity.Set(pet with { State = Pet.Ready });
                view.Refresh();
                break;
        }
    }
}
