using System.Numerics;
using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>
/// The play field of one island: its cells with what stands on them, where one may walk, and what lies under cloud.
/// </summary>
public sealed partial class Field : ViewModule
{
    [Field] float cellWidth = 100;
    [Field] float cellHeight = 100;
    [Field] float angle;
    [Field] SceneObject? gridContainer;
    [Field] SceneObject? _islandObjectsContainer;
    [Field] SceneObject? _merchantContainer;
    [Field] SceneObject? _merchantTimerContainer;
    [Field] SceneObject? _merchantTiaTimerContainer;
    [Field] Vector3 _jackPosition;
    [Field] SpriteRenderer? gridCellTemplate;

    World? _world;

    public World? World => _world;

    /// <summary>The buttons and panels around the field.</summary>
    public FieldGUI? Gui { get; private set; }

    public PathFinder PathFinder { get; } = new();

    /// <summary>The object that is being placed came out of the storage.</summary>
    public bool IsStorageMode { get; set; }

    /// <summary>What is shown only while selling or placing is visible.</summary>
    public bool IsSellMode { get; set; }

    /// <summary>The longer edge of a cell in the world.</summary>
    public float CellWorldSize { get; private set; }

    public SceneObject? GridContainer => gridContainer;
    public SceneObject? IslandObjectsContainer => _islandObjectsContainer;
    public SceneObject? MerchantContainer => _merchantContainer;
    public SceneObject? MerchantTimerContainer => _merchantTimerContainer;
    public SceneObject? MerchantTiaTimerContainer => _merchantTiaTimerContainer;
    public SpriteRenderer? GridCellTemplate => gridCellTemplate;
    public Vector3 JackPosition => _jackPosition;

    public void InjectWorld(World? world)
    {
        _world = world;
        SetGeometry();
    }

    public override void OnInitialized() => Gui = GameBehaviour.GetGuiModule<FieldGUI>();

    public void OnWorldLeave() { }

    public void Clear() { }
}
