/*
 * Turns an island's stored map into the grids, zone lists and camera limits that the field works
 * with. LoadPassability has to run before LoadMap, because it sets the FieldBounds by which
 * LoadMap sizes the object grid and, if need be, the camera's limits. TryRead hands its texts in
 * turn to a reader, which rejects a bad one by throwing; TryParse turns that into false. Missing
 * passability asks for a reload, while zones and camera settings only log an error.
 */
using System.Collections;
using System.Text.Json;

namespace VazuZududuv;

// What an island's map says: how large it is, where one may walk, its zones, and how far the camera may go.
public partial class Field
{
    static readonly CellRect _defaultBounds = new(-30, -30, 59, 59);

    /// <summary>Maps can be downloaded, so a broken one must not claim all memory.</summary>
    const int MaxSide = 1024;

    const float UsualCameraMin = 5;
    const float UsualCameraMax = 10;

    /// <summary>
    /// The zones grid turned round, for drawing a cell of a given zone. ZoneType.None and zones
    /// without cells have no key.
    /// </summary>
    readonly Dictionary<ZoneType, List<Cell>> _zonesCells = [];
    Grid<bool> _availabilityCells;
    Grid<ZoneType> _zonesGrid;
    CameraView.MapCameraBounds _cameraBoundsSettings;

    /// <summary>Where the island lies. It is empty while an island has no map.</summary>
    public static CellRect FieldBounds { get; private set; } = _defaultBounds;

    bool HasMap => !_availabilityCells.IsEmpty;

    /// <summary>Without a map nothing could stand anywhere, so such an island isn't opened.</summary>
    void LoadPassability()
    {
        // Without a world neither source below is read, and the last island's cells would stay.
        _availabilityCells = default;
        if (_world != null && !TryReadSavedPassability(_world, out _availabilityCells)
            && !TryRead([BalanceManager.ReadPassabilityTextAsset(_world.Name + "_passability")], static json => ReadGrid(json, static value => value.GetBoolean()), out _availabilityCells))
        {
            Log.Error("Не удалось получить проходимость локации: " + _world.Name);
            Game.ShowErrorMessage(Strings.Errors.Error, Strings.Errors.LoadingError, reload: true);
        }
        FieldBounds = _availabilityCells.Bounds;
    }

    /// <summary>Another player's island brings its own map along.</summary>
    static bool TryReadSavedPassability(World world, out Grid<bool> grid)
    {
        grid = default;
        if (world.Name == Game.HomeIslandName)
            return false;
        foreach (var (_, map) in world.Group<Passability>().Enumerate<Passability>())
        {
            // Four Base64 characters give three bytes, and the extra 3 make up for the rounded
            // division. Missing data decodes to 0 bytes and fails the size check below.
            var bytes = new byte[(map.Data?.Length ?? 0) / 4 * 3 + 3];
            // IsSound comes first and keeps the product within 1024 * 1024. A map of 10 by 10
            // cells needs 100 bits: 12 bytes (96 bits) are refused, 13 pass.
            if (!IsSound(map.MinX, map.MinY, map.MaxX, map.MaxY) || !Convert.TryFromBase64String(map.Data ?? "", bytes, out var length)
                || length * 8 < (map.MaxX - map.MinX) * (map.MaxY - map.MinY))
                return false;
            grid = new Grid<bool>(map.MinX, map.MinY, map.MaxX, map.MaxY);
            // BitArray starts with the lowest bit of each byte, and y runs fastest. With 10 rows,
            // the first cell of the second column is bit 10, the third lowest of byte 1.
            var bits = new BitArray(bytes);
            var bit = 0;
            for (var x = map.MinX; x < map.MaxX; x++)
                for (var y = map.MinY; y < map.MaxY; y++)
                    grid[x, y] = bits[bit++];
            return true;
        }
        return false;
    }

    void LoadMap()
    {
        if (_world != null)
        {
            LoadZones(_world.Name);
            LoadCameraSettings(_world.Name);
        }
        // A field that is shown again begins anew: what stood on it may be gone by now.
        _field = new Grid<Item>(FieldBounds, Item.Empty);
        // The grid's items are indices into this list, so grid, list and count of free places must
        // start over together.
        _entities.Clear();
        _freePlaces = 0;
    }

    void LoadZones(string name)
    {
        if (!TryRead(BalanceManager.ReadMapTextAssets(name + "_zones"), static json => ReadGrid(json, static value => (ZoneType)value.GetInt32()), out _zonesGrid))
            Log.Error("Не удалось получить зоны локации: " + name);
        // Cleared after a failed read too, or the previous island's cells would remain.
        _zonesCells.Clear();
        for (var x = _zonesGrid.MinX; x < _zonesGrid.MaxX; x++)
            for (var y = _zonesGrid.MinY; y < _zonesGrid.MaxY; y++)
                if (_zonesGrid[x, y] is not ZoneType.None and var zone)
                {
                    if (!_zonesCells.TryGetValue(zone, out var cells))
                        _zonesCells.Add(zone, cells = []);
                    cells.Add(new Cell(x, y));
                }
    }

    void LoadCameraSettings(string name)
    {
        if (TryRead(BalanceManager.ReadMapTextAssets(name + "_camera_settings"), ReadCameraSettings, out _cameraBoundsSettings))
            return;

        Log.Error("Не удалось получить настройки камеры: " + name);
        // Left takes the smallest x with the largest y, right the reverse; bottom takes both
        // smallest, top both largest. These are the corners of a grid drawn as a diamond.
        var (near, far) = (new Cell(FieldBounds.X, FieldBounds.Y), new Cell(FieldBounds.MaxX, FieldBounds.MaxY));
        _cameraBoundsSettings = new CameraView.MapCameraBounds
        {
            CameraLeft = FieldToWorldPosition(new Cell(near.X, far.Y)).X,
            CameraRight = FieldToWorldPosition(new Cell(far.X, near.Y)).X,
            CameraBottom = FieldToWorldPosition(near).Y,
            CameraTop = FieldToWorldPosition(far).Y,
            CameraMin = UsualCameraMin,
            CameraMax = UsualCameraMax,
        };
    }

    /// <summary>
    /// System.Text.Json passes over public fields by default.
    /// </summary>
    static readonly JsonSerializerOptions _withFields = new() { IncludeFields = true };

    static CameraView.MapCameraBounds ReadCameraSettings(JsonElement json)
    {
        var limits = json.Deserialize<CameraView.MapCameraBounds>(_withFields);
        // Equal edges pass, a CameraMin of 0 doesn't. Throwing makes TryRead go on to the next
        // text.
        return limits.CameraLeft <= limits.CameraRight && limits.CameraBottom <= limits.CameraTop && limits.CameraMin > 0 && limits.CameraMin <= limits.CameraMax
            ? limits
            : throw new FormatException("The camera's limits leave it no place.");
    }

    /// <summary>Reads the first of the texts that isn't broken.</summary>
    static bool TryRead<T>(IEnumerable<string?> texts, Func<JsonElement, T> read, out T value)
    {
        foreach (var text in texts)
            if (text != null && TryParse(text, read, out value))
                return true;
        value = default!;
        return false;
    }

    /// <summary>Bounds and columns of cells. A text that doesn't hold what its bounds promise is broken.</summary>
    static Grid<T> ReadGrid<T>(JsonElement json, Func<JsonElement, T> readCell) where T : struct
    {
        var (minX, minY) = (json.GetProperty("MinX").GetInt32(), json.GetProperty("MinY").GetInt32());
        var (maxX, maxY) = (json.GetProperty("MaxX").GetInt32(), json.GetProperty("MaxY").GetInt32());
        var model = json.GetProperty("model");
        // Bounds from -2 to 3 need 5 columns, and model[0] holds x = -2. Spare columns are
        // ignored; one that is too short throws at the indexer below and makes the text broken as
        // well.
        if (!IsSound(minX, minY, maxX, maxY) || model.GetArrayLength() < maxX - minX)
            throw new FormatException("The map's bounds don't fit its cells.");

        var grid = new Grid<T>(minX, minY, maxX, maxY);
        for (var x = minX; x < maxX; x++)
        {
            var column = model[x - minX];
            for (var y = minY; y < maxY; y++)
                grid[x, y] = readCell(column[y - minY]);
        }
        return grid;
    }

    /// <summary>
    /// Subtracted as int, a minimum of int.MaxValue and a maximum of int.MinValue would wrap round
    /// to a side of 1 and pass.
    /// </summary>
    static bool IsSound(int minX, int minY, int maxX, int maxY) =>
        (long)maxX - minX is > 0 and <= MaxSide && (long)maxY - minY is > 0 and <= MaxSide;

    static bool TryParse<T>(string text, Func<JsonElement, T> read, out T value)
    {
        try
        {
            // The document's elements end with it, so the reader must return plain values and keep
            // no JsonElement.
            using var document = JsonDocument.Parse(text);
            value = read(document.RootElement);
            return true;
        }
        catch (Exception exception) when (exception is JsonException or FormatException or InvalidOperationException or KeyNotFoundException or IndexOutOfRangeException)
        {
            Log.Warning("A map's text is broken: " + exception.Message);
            value = default!;
            return false;
        }
    }
}
