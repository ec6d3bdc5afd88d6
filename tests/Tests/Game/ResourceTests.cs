using Engine;
using Flow;
using Tests.Support;
using VazuZududuv;
using FlowWorld = Flow.World;

namespace Tests;

/// <summary>What the player gains and pays, with the game's own resources.</summary>
public sealed class ResourceTests : StageTest
{
    static readonly ResourcesSettings Known;

    static ResourceTests()
    {
        Known = null!;
    }

    public ResourceTests()
    {
    }
}
