using actor;
using core;
using cutscene;
using environment;
using item;
using rules;

namespace relation;

/// <summary>Whether a villager's number of hearts is within a range.</summary>
public sealed record ActorRelationRule(ActorSearcher target, int min, int max = int.MaxValue) : Rule
{
    public override bool Evaluate()
    {
        int? hearts = target.Get()?.GetLevel().level;
        return hearts >= min && hearts <= max;
    }
}

/// <summary>
/// Whether a villager has at least so many points, for conditions finer than hearts. Points beyond the last heart don't count.
/// </summary>
public sealed record ActorPointsRule(ActorSearcher target, int value) : Rule
{
    public override bool Evaluate() => target.Get() is { } villager && villager.GetLevel().totalExp >= value;
}

/// <summary>Whether a villager is in this place.</summary>
public sealed record ActorSceneRule(ActorSearcher target, SceneData scene) : Rule
{
    public override bool Evaluate() => target.Get()?.Scene == scene;
}

/// <summary>Whether a villager isn't in the current place.</summary>
public sealed record ActorElsewhereRule(ActorSearcher target) : Rule
{
    public override bool Evaluate() => target.Get()?.Scene != GLOBAL.CurrentScene;
}

/// <summary>
/// Whether this character is the one that <paramref name="isEqual"/> refers to now, for example the highest-ranked bachelor.
/// </summary>
public sealed record ActorFinder(ActorData target, ActorSearcher isEqual) : Rule
{
    public override bool Evaluate() => isEqual.Get()?.Data == target;
}

/// <summary>Whether the player has been engaged for at least so many days.</summary>
public sealed record EngagedRule(int days = 0) : Rule
{
    public override bool Evaluate() => Romance.DaysEngaged >= days;
}

/// <summary>
/// Whether the wedding is planned, and lacks only coins or a Sunday. Being engaged for so many days is enough, too.
/// </summary>
public sealed record WeddingPlannedRule(int days) : Rule
{
    public override bool Evaluate() => Romance.Partner is { Timeline.IsWeddingPlanned: true } || Romance.DaysEngaged >= days;
}

/// <summary>Whether the wedding has a date, or most of its coins are saved. Being engaged for so many days is enough, too.</summary>
public sealed record WeddingNearRule(int days) : Rule
{
    public override bool Evaluate() => Romance.Partner is { Timeline.IsWeddingNear: true } || Romance.DaysEngaged >= days;
}

/// <summary>
/// Whether the wedding is on the next Sunday. If <paramref name="isPlanned"/> is false: whether it isn't.
/// </summary>
public sealed record WeddingOnSundayRule(bool isPlanned = true) : Rule
{
    public override bool Evaluate() => (GLOBAL.WeddingCutscene is not null) == isPlanned;
}

/// <summary>Whether the player's latest break-up was with this man.</summary>
public sealed record LastBreakUpRule(ActorData target) : Rule
{
    public override bool Evaluate() => Romance.LastExPartner?.Data == target;
}

/// <summary>
/// Whether this man waits for his last try, since the player is about to marry another, and has already waited in vain.
/// </summary>
public sealed record KeptWaitingRule(ActorData target) : Rule
{
    public override bool Evaluate() => Romance.WaitingRival is { HasWaitedInVain: true } bachelor && bachelor.Data == target;
}

/// <summary>Whether this item is the one last offered to a villager: see <see cref="RelationSystem.LastGift"/>.</summary>
public sealed record LastOfferedItemRule(ItemData target) : Rule
{
    public override bool Evaluate() => SystemLocator.RelationSystem.LastGift == target;
}

/// <summary>Whether this step of the romance with a bachelor has taken place.</summary>
public sealed record BachelorEventCompleteRule(ActorSearcher target, BachelorEvent targetEvent) : Rule
{
    public override bool Evaluate() =>
        target.Get()?.Data is BachelorData bachelor && GLOBAL.BachelorEventBinding.WasCompletedWith(bachelor, targetEvent);
}
