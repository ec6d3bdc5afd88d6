namespace VazuZududuv;

/// <summary>Somebody from another island, as they sit at the Long Table once that island's bell has rung, or their quest is done.</summary>
public class GuestSettings : NpcObjectSettings
{
    [Field] string _island = "";
    [Field] string _quest = "";
    [Field] NpcObjectSettings? _waiting;
    [Field] int _seatX;
    [Field] int _seatY;

    public string Island => _island;

    /// <summary>The id of the quest at home that ends with their sitting down; empty for one who comes with the bell.</summary>
    public string Quest => _quest;

    /// <summary>Who stands elsewhere until they sit in this chair; null for one who isn't seen before.</summary>
    public NpcObjectSettings? Waiting => _waiting;

    /// <summary>Counted from the table's front corner.</summary>
    public Cell Seat => new(_seatX, _seatY);
}
