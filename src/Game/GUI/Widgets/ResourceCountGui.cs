using System.Numerics;

namespace VazuZududuv;

/// <summary>A reward: its picture, and its count as "5" or, with <c>needX</c>, as "x5".</summary>
public class ResourceCountGui : Behaviour, IGuiBehaviour
{
    [Field] EntityImage _resourceImage = null!;
    [Field] Label _resourceAmount = null!;

    /// <summary>Only where things come that the player may not know yet.</summary>
    [Field] Label? _resourceName;

    ResourceMeta? _resource;

    public void Initialize(ResourceMeta resource, bool needX)
    {
        Initialize(resource.Guid, resource.Count, needX);
        _resource = resource;
    }

    public void Initialize(Sprite? sprite, ResourceMeta resource, bool needX)
    {
        Initialize(sprite, resource.Count, needX, needValue: true);
        _resourceName?.Text = Strings.Name(resource.Guid);
        _resource = resource;
    }

    public void Initialize(Guid guid, int amount, bool needX)
    {
        _resourceImage.Init(guid);
        Write(amount, needX, needValue: true);
        _resourceName?.Text = Strings.Name(guid);
    }

    public void Initialize(Sprite? sprite, int amount, bool needX, bool needValue)
    {
        _resourceImage.Init(sprite);
        Write(amount, needX, needValue);
    }

    void Write(int amount, bool needX, bool needValue)
    {
        _resource = null;
        _resourceName?.Text = "";
        _resourceAmount.Text = !needValue ? "" : (needX ? "x" : "") + Strings.Number(amount);
    }

    /// <summary>Where the reward sets out from when it flies.</summary>
    public Vector3 GetImagePosition() => _resourceImage.Object.Position;

    /// <summary>Null unless it was made from one.</summary>
    public ResourceMeta? GetResource() => _resource;
}
