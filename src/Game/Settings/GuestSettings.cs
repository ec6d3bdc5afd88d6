namespace VazuZududuv;

/// <summary>Somebody from another island, as they sit at the Long Table once that island's bell has rung.</summary>
public class GuestSettings : NpcObjectSettings
{
    [Field] string _island = "";
    [Field] NpcObjectSettings? _waiting;
    [Field] int _seatX;
    [Field] int _seatY;

    public string Island => _island;

    /// <summary>The same person, standing on their own island; null for one who isn't seen there.</summary>
    public NpcObjectSettings? Waiting => _waiting;

    /// <summary>Counted from the table's front corner.</summary>
    public Cell Seat => new(_seatX, _seatY);
}
