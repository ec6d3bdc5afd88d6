using System.Numerics;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>So near to a line of the grid a point counts as lying on it.</summary>
    const float Threshold = 0.001f;

    const int OrderStep = -100;

    float _scaleX;
    float _scaleY;
    float _angleCos;
    float _angleSin;

    void SetGeometry()
    {
        const float toRadians = MathF.PI / 180;
        _angleCos = MathF.Cos(angle * toRadians);
        _angleSin = MathF.Sin(angle * toRadians);

        // A cell's diagonals get the size that the scene gives, whatever the angle.
        var turn = angle % 90 * toRadians;
        var diagonal = 50 * MathF.Cos(turn) + 50 * MathF.Sin(turn);
        _scaleX = cellWidth * 50 / diagonal / 100;
        _scaleY = cellHeight * 50 / diagonal / 100;

        CellWorldSize = MathF.Max(FieldToWorldPosition(Vector2.UnitX).Length(), FieldToWorldPosition(Vector2.UnitY).Length());
    }

    public Vector2 FieldToWorldPosition(Vector2 point) =>
        new(_scaleX * (point.X * _angleCos - point.Y * _angleSin), _scaleY * (point.Y * _angleCos + point.X * _angleSin));

    /// <summary>The cell's front corner, or a point inside: its middle is at 0.5.</summary>
    public Vector2 FieldToWorldPosition(Cell cell, float offset = 0) => FieldToWorldPosition(cell, offset, offset);

    public Vector2 FieldToWorldPosition(Cell cell, float offsetX, float offsetY) =>
        FieldToWorldPosition(new Vector2(cell.X + offsetX, cell.Y + offsetY));

    public Vector2 WorldToField(Vector2 point)
    {
        var (u, v) = (point.X / _scaleX, point.Y / _scaleY);
        return new Vector2(u * _angleCos + v * _angleSin, v * _angleCos - u * _angleSin);
    }

    /// <summary>The cell under a point of the world.</summary>
    public Cell WorldToFieldPosition(Vector2 point, float offset = 0) => WorldToFieldPosition(point, offset, offset);

    public Cell WorldToFieldPosition(Vector2 point, float offsetX, float offsetY)
    {
        var place = WorldToField(point);
        return new Cell(ToCell(place.X, offsetX), ToCell(place.Y, offsetY));
    }

    static int ToCell(float value, float offset)
    {
        var line = MathF.Round(value);
        return MathF.Abs(value - line) < Threshold ? (int)line + (int)offset : (int)MathF.Floor(value + offset);
    }

    /// <summary>The place in the drawing order: what stands nearer to the front corner is drawn over the rest.</summary>
    public static int GetSortingOrder(Position position, Size size) =>
        RoundOrder(2f * position.x + (size.x - 1) + 2f * position.y + (size.y - 1));

    public static int GetSortingOrder(float x, float y) => RoundOrder(2 * x + 2 * y);

    static int RoundOrder(float depth) => (int)Math.Round((double)(OrderStep * depth));
}
