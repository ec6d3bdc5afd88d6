using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Every running renderer, from back to front: by the rank of its sorting layer, then by its order, then by its place in
/// the tree. The order is looked at anew in every frame; sorting costs something only when it changed.
/// </summary>
static class DrawingList
{
    static readonly List<Renderer> _renderers = [];
    static Renderer[] _sorted = [];
    static ulong[] _keys = [];
    static Renderer[] _otherRenderers = [];
    static ulong[] _otherKeys = [];

    /// <summary>Takes a renderer in. Who stops is struck off later, most of the time with the next picture.</summary>
    internal static void Add(Renderer renderer)
    {
        // Without a window there is no next picture.
        if (!Graphics.IsReady && _renderers.Count == _renderers.Capacity)
            RemoveStopped();
        _renderers.Add(renderer);
    }

    static void RemoveStopped() => _renderers.RemoveAll(static renderer => !(renderer.IsListed = renderer.IsRunning));

    /// <summary>The renderers in their order, each up to date with its look and place.</summary>
    internal static ReadOnlySpan<Renderer> Prepare()
    {
        AtlasPage.TakeFetched();
        var renderers = Sort();
        foreach (var renderer in renderers)
            renderer.Refresh();
        return renderers;
    }

    /// <summary>The renderers in their order. Valid until something is enabled or ended.</summary>
    internal static ReadOnlySpan<Renderer> Sort()
    {
        Stage.NumberTree();
        RemoveStopped();
        CollectKeys();
        var count = _renderers.Count;
        if (!IsSorted(_keys.AsSpan(0, count)))
        {
            SortByDigits(count);
            _sorted.AsSpan(0, count).CopyTo(CollectionsMarshal.AsSpan(_renderers));
        }
        return _sorted.AsSpan(0, count);
    }

    static void CollectKeys()
    {
        if (_keys.Length < _renderers.Count)
        {
            var length = BitOperations.RoundUpToPowerOf2((uint)_renderers.Count);
            (_keys, _otherKeys) = (new ulong[length], new ulong[length]);
            (_sorted, _otherRenderers) = (new Renderer[length], new Renderer[length]);
        }
        var renderers = CollectionsMarshal.AsSpan(_renderers);
        for (var i = 0; i < renderers.Length; i++)
            _keys[i] = KeyOf(renderers[i]);
        renderers.CopyTo(_sorted);
    }

    /// <summary>5 bits for the layer, 32 for the order, 27 for the place in the tree.</summary>
    static ulong KeyOf(Renderer renderer)
    {
        var layer = (ulong)Math.Clamp(SortingLayer.Rank(renderer.SortingLayerId), 0, 31);
        var order = (ulong)((long)renderer.Order - int.MinValue);
        return layer << 59 | order << 27 | (uint)renderer.Object.TreeIndex & 0x7ffffff;
    }

    static bool IsSorted(ReadOnlySpan<ulong> keys)
    {
        for (var i = 1; i < keys.Length; i++)
            if (keys[i - 1] > keys[i])
                return false;
        return true;
    }

    /// <summary>
    /// Deals the keys out by one byte after the other, the lowest first. Equal keys stay as they were, so renderers of
    /// one object never flicker; bytes that are the same everywhere are passed over.
    /// </summary>
    static void SortByDigits(int count)
    {
        Span<int> places = stackalloc int[256];
        for (var shift = 0; shift < 64; shift += 8)
        {
            places.Clear();
            foreach (var key in _keys.AsSpan(0, count))
                places[(byte)(key >> shift)]++;
            if (places[(byte)(_keys[0] >> shift)] == count)
                continue;

            var next = 0;
            foreach (ref var place in places)
                (place, next) = (next, next + place);
            for (var i = 0; i < count; i++)
            {
                var place = places[(byte)(_keys[i] >> shift)]++;
                _otherKeys[place] = _keys[i];
                _otherRenderers[place] = _sorted[i];
            }
            (_keys, _otherKeys) = (_otherKeys, _keys);
            (_sorted, _otherRenderers) = (_otherRenderers, _sorted);
        }
    }
}
