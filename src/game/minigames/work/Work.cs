using actor;
using core;
using environment;
using localization;
using outfit;
using player;
using rules;
using time;

namespace minigame;

/// <summary>A job, as authors wrote it down.</summary>
public sealed class Work
{
    public required string name { get; init; }

    /// <summary>What the player reads.</summary>
    public required Wording workName { get; init; }

    /// <summary>When this place closes, so does the shift.</summary>
    public required SceneData place { get; init; }

    /// <summary>Whoever tells her what to do, and what she has done.</summary>
    public required ActorData keeper { get; init; }

    /// <summary>What she gets for an hour.</summary>
    public required int moneyMake { get; init; }
    public IReadOnlyList<StatReq> skillReqs { get; init; } = [];

    /// <summary>She must own it. Nobody looks whether she wears it.</summary>
    public Outfit? dressCode { get; init; }

    // What the shift looks like: behind her, before her, her hands one way and the other, and where her picture begins.
    public required Picture room { get; init; }
    public required Picture desk { get; init; }
    public required IReadOnlyList<Gesture> gestures { get; init; }
    public float y { get; init; } = 112;

    /// <summary>What waits to be done, and how much lower it gets with each hour.</summary>
    public Picture? piles { get; init; }
    public float lower { get; init; }

    /// <summary>What is heard under the music of the shift, if anything.</summary>
    public Sound? lastingSound { get; init; }

    // What the keeper says.
    public required Wording welcome { get; init; }

    /// <summary>From then on he welcomes her in other words: she could have a better job.</summary>
    public Rule? outgrown { get; init; }

    /// <inheritdoc cref="outgrown"/>
    public Wording welcomeBack { get; init; }

    /// <summary>Another one each day.</summary>
    public required Wording[] halfway { get; init; }
    public required Wording closing { get; init; }

    /// <inheritdoc cref="halfway"/>
    public required Wording[] tired { get; init; }
    public Wording notYet { get; init; }
    public Wording clothes { get; init; }

    /// <summary>Whether she has learnt enough, and owns what it takes.</summary>
    public bool MeetsRequirements() => skillReqs.All(static asked => asked.IsMet) && HasClothes;

    /// <summary>She can go there now: she has the strength, and an hour before it closes.</summary>
    public bool WaitsForHer => MeetsRequirements()
        && SystemLocator.StatSystem.Energy > WorkMiniGameUI.TiredEnergy
        && !SystemLocator.EnvironmentSystem.IsLocked(place)
        && place.schedule?.IsOpenAt(Calendar.Later(Time.Now, Date.Now, minutes: 60).Time, out _) != false;

    internal Wording Welcome => outgrown?.Evaluate() == true ? welcomeBack : welcome;
    internal bool HasClothes => dressCode is null || SystemLocator.CostumeSystem.OwnedOutfits.Contains(dressCode);

    public override string ToString() => name;
}

/// <summary>How good she must be at something.</summary>
public sealed record StatReq
{
    public required StatType type { get; init; }
    public required int level { get; init; }

    internal bool IsMet => SystemLocator.StatSystem.GetLevel(type).level >= level;
}
