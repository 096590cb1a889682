using System.Numerics;
using actor;

namespace minigame;

/// <summary>A thing in a place at which there is work for her.</summary>
public sealed class WorkCorner
{
    public required WorkShop workShop { get; init; }

    /// <summary>Where she stands when she asks for it.</summary>
    public required Vector2 front { get; init; }

    /// <summary>Whoever gives this work. As long as one of them is there, he speaks for himself.</summary>
    internal ActorData[] Keepers => field ??= [.. workShop.works.Select(static work => work.keeper).Distinct()];
}
