using System.Numerics;
using actor;

namespace minigame;

/// <summary>A thing in a place at which there is work for her.</summary>
public sealed class WorkCorner
{
    public required WorkShop workShop { get; init; }

    /// <summary>Where she stands when she asks for it.</summary>
    public required Vector2 front { get; init; }

    /// <summary>Who speaks for himself as long as he is there.</summary>
    public IReadOnlyList<ActorData> keeper { get; init; } = [];
}
