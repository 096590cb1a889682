using actor;
using cutscene;

namespace relation;

/// <summary>In which scene it happens with each bachelor. Not everything happens with everyone.</summary>
public sealed class BachelorEventBinding
{
    public Dictionary<BachelorData, Dictionary<BachelorEventKind, CutsceneGraph>> entry { get; init; } = [];

    public CutsceneGraph? Get(BachelorData bachelor, BachelorEventKind kind) => entry.GetValueOrDefault(bachelor)?.GetValueOrDefault(kind);
}
