using actor;
using core;
using environment;
using localization;
using outfit;
using player;
using rules;
using time;

namespace minigame;

/// <summary>A job, as authored in <c>content/jobs</c>.</summary>
public sealed class Work
{
    public required string name { get; init; }

    /// <summary>Name shown to the player.</summary>
    public required BilingualText workName { get; init; }

    /// <summary>Place of work. The shift ends when it closes.</summary>
    public required SceneData place { get; init; }

    /// <summary>The employer: the villager who comments on the player's work.</summary>
    public required ActorData keeper { get; init; }

    /// <summary>Coins earned in an hour.</summary>
    public required int moneyMake { get; init; }
    public IReadOnlyList<StatReq> skillReqs { get; init; } = [];

    /// <summary>Outfit that the player must own, but doesn't have to wear.</summary>
    public Outfit? dressCode { get; init; }

    // Pictures of the shift: the background, the furniture in front of the player character, the gestures that alternate, and the
    // upper edge of the figure.
    public required Picture room { get; init; }
    public required Picture desk { get; init; }
    public required IReadOnlyList<Gesture> gestures { get; init; }
    public float y { get; init; } = 112;

    /// <summary>Picture of the work that is still to be done, or null. It sinks by <see cref="lower"/> with each hour.</summary>
    public Picture? piles { get; init; }
    public float lower { get; init; }

    /// <summary>Sound that plays under the music, or null.</summary>
    public Sound? lastingSound { get; init; }

    // Lines of the employer.
    public required BilingualText welcome { get; init; }

    /// <summary>Condition for <see cref="welcomeBack"/>: the player could have a better job.</summary>
    public Rule? outgrown { get; init; }

    /// <summary>Replaces <see cref="welcome"/> when the player could have a better job.</summary>
    public BilingualText welcomeBack { get; init; }

    /// <summary>Lines for the middle of a shift, one for each day in turn.</summary>
    public required BilingualText[] halfway { get; init; }
    public required BilingualText closing { get; init; }

    /// <summary>Lines for the end of a shift without energy, one for each day in turn.</summary>
    public required BilingualText[] tired { get; init; }

    // Refusals: a stat is too low, or the outfit is missing.
    public BilingualText notYet { get; init; }
    public BilingualText clothes { get; init; }

    /// <summary>Whether the player's stats are high enough, and the outfit is owned.</summary>
    public bool MeetsRequirements() => skillReqs.All(static requirement => requirement.IsMet) && HasClothes;

    /// <summary>Whether the player can work there now: with enough energy, and at least an hour before the place closes.</summary>
    public bool CanWorkNow => MeetsRequirements()
        && SystemLocator.StatSystem.Energy > WorkMiniGameUI.TiredEnergy
        && !SystemLocator.EnvironmentSystem.IsLocked(place)
        && place.schedule?.IsOpenAt(Calendar.AddMinutes(Time.Now, Date.Now, minutes: 60).Time, out _) != false;

    internal BilingualText CurrentWelcome => outgrown?.Evaluate() == true ? welcomeBack : welcome;
    internal bool HasClothes => dressCode is null || SystemLocator.CostumeSystem.OwnedOutfits.Contains(dressCode);

    public override string ToString() => name;
}

/// <summary>Level of a stat that a job requires.</summary>
public sealed record StatReq
{
    public required StatType type { get; init; }
    public required int level { get; init; }

    internal bool IsMet => SystemLocator.StatSystem.GetLevel(type).level >= level;
}
