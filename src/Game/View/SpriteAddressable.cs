namespace VazuZududuv;

/// <summary>Loads a sprite for the renderer beside it, and holds it for as long as it is switched on.</summary>
public class SpriteAddressable : Behaviour
{
    [Field] AssetReference<Sprite>? _spriteReference;
    AssetHandle<Sprite> _handler;

    protected override void OnEnabled()
    {
        if (_spriteReference == null)
        {
            Log.Error($"Addressable not valid {Object.Parent?.Name}->{Object.Name}");
            return;
        }
        _handler = AddressableResources.LoadAsync<Sprite>(_spriteReference.Key);
        _handler.WhenDone(handle =>
        {
            // One that was given back meanwhile has nothing to show.
            if (handle.Result is { } sprite && !TryShow(sprite))
                Log.Error("Null renderer + " + Object.Name);
        });
    }

    protected override void OnDisabled() => _handler.Release();

    /// <summary>False when there is nothing that could show it.</summary>
    protected virtual bool TryShow(Sprite sprite)
    {
        if (Object.Get<SpriteRenderer>() is not { } renderer)
            return false;
        renderer.Sprite = sprite;
        return true;
    }
}

/// <summary>Loads and holds a sprite for the image of the interface beside it.</summary>
public sealed class SpriteAddressableUI : SpriteAddressable
{
    protected override bool TryShow(Sprite sprite)
    {
        if (Object.Get<Image>() is not { } image)
            return false;
        image.Sprite = sprite;
        return true;
    }
}
