namespace VazuZududuv;

/// <summary>Says that there is too little hard currency, and leads to the bank.</summary>
public class NeedHardDialog : WindowBehaviour
{
    [Field] Button buy = null!;

    protected override void OnCreated() => buy.Init(OnBuyClick, addDefaultSound: true);

    public void Open() => Enqueue(WindowPriority.OnTop);

    public void OnBuyClick()
    {
        Game.Gui!.WindowManager.CloseAll();
        Bank.Open("hard");
    }
}
