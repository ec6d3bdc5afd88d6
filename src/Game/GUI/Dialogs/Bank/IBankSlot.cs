namespace VazuZududuv;

/// <summary>The place of one pack in the bank.</summary>
public interface IBankSlot
{
    void Show();

    void Hide();

    void Recycle();

    /// <summary>Null for a pack that the bank doesn't have.</summary>
    IBankSlot? Init(string itemId);

    void OnButtonClick();
}
