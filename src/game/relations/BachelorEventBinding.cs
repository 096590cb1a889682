using actor;
using core;
using cutscene;

namespace relation;

/// <summary>In which scene it happens with each bachelor. Not everything happens with everyone.</summary>
public sealed class BachelorEventBinding
{
    public Dictionary<BachelorData, Dictionary<BachelorEventKind, CutsceneGraph>> entry { get; init; } = [];

    public CutsceneGraph? Get(BachelorData bachelor, BachelorEventKind kind) => entry.GetValueOrDefault(bachelor)?.GetValueOrDefault(kind);

    /// <summary>She has been through this with him.</summary>
    public bool HasHad(BachelorData bachelor, BachelorEventKind kind) =>
        Get(bachelor, kind) is { } scene && SystemLocator.CutsceneSystem.IsComplete(scene);
}
