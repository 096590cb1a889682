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

    /// <summary>Levels of the stats that the job requires.</summary>
    public IReadOnlyList<StatReq> skillReqs { get; init; } = [];

    /// <summary>Outfit that the player must own, but doesn't have to wear.</summary>
    public Outfit? dressCode { get; init; }

    /// <summary>Background of the shift.</summary>
    public required Picture room { get; init; }

    /// <summary>Furniture in front of the player character.</summary>
    public required Picture desk { get; init; }

    /// <summary>Poses of the player character, which alternate while she works.</summary>
    public required IReadOnlyList<Gesture> gestures { get; init; }

    /// <summary>Upper edge of the player character on the screen, in units of the canvas.</summary>
    public float y { get; init; } = 112;

    /// <summary>Picture of the work that is still to be done, such as dirty plates, or null.</summary>
    public Picture? piles { get; init; }

    /// <summary>How far <see cref="piles"/> sinks with each hour of work, in units of the canvas.</summary>
    public float lower { get; init; }

    /// <summary>Sound that plays under the music, or null.</summary>
    public Sound? lastingSound { get; init; }

    /// <summary>What the employer says at the start of a shift.</summary>
    public required BilingualText welcome { get; init; }

    /// <summary>Condition for <see cref="welcomeBack"/>: the player could have a better job.</summary>
    public Rule? outgrown { get; init; }

    /// <summary>What the employer says at the start instead, if <see cref="outgrown"/> holds.</summary>
    public BilingualText welcomeBack { get; init; }

    /// <summary>What the employer says in the middle of a shift, one line for each day in turn.</summary>
    public required BilingualText[] halfway { get; init; }

    /// <summary>What the employer says when the place closes.</summary>
    public required BilingualText closing { get; init; }

    /// <summary>What the employer says when the energy is used up, one line for each day in turn.</summary>
    public required BilingualText[] tired { get; init; }

    /// <summary>What the employer says if a stat of the player is too low for the job.</summary>
    public BilingualText notYet { get; init; }

    /// <summary>What the employer says if the player doesn't own the outfit of <see cref="dressCode"/>.</summary>
    public BilingualText clothes { get; init; }

    /// <summary>
    /// Whether the player can work there soon: the requirements are met, there is enough energy, and the place is unlocked and
    /// open an hour from now. It may still be closed at the moment.
    /// </summary>
    public bool CanWorkSoon
    {
        get
        {
            Time nextHour = Calendar.AddMinutes(Time.Now, Date.Now, minutes: 60).Time;
            return MeetsRequirements()
                && SystemLocator.StatSystem.Energy > WorkMiniGameUI.TiredEnergy
                && !SystemLocator.EnvironmentSystem.IsLocked(place)
                && place.schedule?.IsOpenAt(nextHour, out _) != false;
        }
    }

    internal BilingualText CurrentWelcome => outgrown?.Evaluate() == true ? welcomeBack : welcome;
    internal bool HasClothes => dressCode is null || SystemLocator.CostumeSystem.OwnedOutfits.Contains(dressCode);

    /// <summary>Whether the player's stats are high enough, and the outfit is owned.</summary>
    public bool MeetsRequirements() => skillReqs.All(static requirement => requirement.IsMet) && HasClothes;

    public override string ToString() => name;
}

/// <summary>Level of a stat that a job requires.</summary>
public sealed record StatReq
{
    public required StatType type { get; init; }
    public required int level { get; init; }

    internal bool IsMet => SystemLocator.StatSystem.GetLevel(type).level >= level;
}
