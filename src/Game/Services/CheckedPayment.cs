namespace VazuZududuv;

/// <summary>A payment for something that may be gone by the time the player has answered a dialog about it.</summary>
public static class CheckedPayment
{
    public static void Pay(string category, Guid resource, int count, Func<bool> isStillDue, Action onPaid)
    {
        if (count > 0 && resource == Game.Settings.Resources.Hard && Game.Options.ConfirmHard)
            SingletonWindowBehaviour.GetInstance<ConfirmHardDialog>().Open(count, Charge, null);
        else
            Charge();

        void Charge()
        {
            if (isStillDue())
                Resource.Remove(category, resource, count, OnCharged, needConfirm: false);
        }

        // The dialog that sells what is missing makes the payment itself, however late it is.
        void OnCharged()
        {
            if (isStillDue())
                onPaid();
            else
                Resource.Add(resource, count, category, IncomeSource.Refund);
        }
    }
}
