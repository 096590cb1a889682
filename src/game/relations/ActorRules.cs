using actor;
using core;
using cutscene;
using environment;
using item;
using rules;

namespace relation;

/// <summary>A villager has given her so many hearts.</summary>
public sealed record ActorRelationRule(ActorSearcher target, int least, int most = int.MaxValue) : Rule
{
    public override bool Evaluate() =>
        target.Get() is { } villager && villager.GetLevel().level is var hearts && hearts >= least && hearts <= most;
}

/// <summary>The same for whoever wants it finer than in hearts. Points beyond the last heart do not count.</summary>
public sealed record ActorPointsRule(ActorSearcher target, int value) : Rule
{
    public override bool Evaluate() => target.Get() is { } villager && villager.GetLevel().totalExp >= value;
}

/// <summary>Somebody is in this place.</summary>
public sealed record ActorSceneRule(ActorSearcher target, SceneData scene) : Rule
{
    public override bool Evaluate() => target.Get()?.Scene == scene;
}

/// <summary>Somebody is not where she is.</summary>
public sealed record ActorElsewhereRule(ActorSearcher target) : Rule
{
    public override bool Evaluate() => target.Get()?.Scene != GLOBAL.CurrentScene;
}

/// <summary>This person is the one who is looked for: the best bachelor, say.</summary>
public sealed record ActorFinder(ActorData target, ActorSearcher isEqual) : Rule
{
    public override bool Evaluate() => isEqual.Get()?.Data == target;
}

/// <summary>She has said yes to the man whom she is with, so many days ago or longer, and has not married him yet.</summary>
public sealed record EngagedRule(int days = 0) : Rule
{
    public override bool Evaluate() => Romance.DaysEngaged >= days;
}

/// <summary>Her wedding lacks only coins or a Sunday. Or, if that takes long, she has been engaged for so many days.</summary>
public sealed record WeddingPlannedRule(int days) : Rule
{
    public override bool Evaluate() => Romance.Partner is { Timeline.HasWeddingAhead: true } || Romance.DaysEngaged >= days;
}

/// <summary>
/// Her wedding has its Sunday, or most of the coins for it are there. Or, if that takes long, she has been engaged for so many days.
/// </summary>
public sealed record WeddingNearRule(int days) : Rule
{
    public override bool Evaluate() => Romance.Partner is { Timeline.IsWeddingNear: true } || Romance.DaysEngaged >= days;
}

/// <summary>Next Sunday she marries. Or she does not, since they still save up for it, say.</summary>
public sealed record WeddingOnSundayRule(bool isPlanned = true) : Rule
{
    public override bool Evaluate() => GLOBAL.WeddingCutscene is not null == isPlanned;
}

/// <summary>Of all whom she has parted from, it was he whom she left last.</summary>
public sealed record LeftLastRule(ActorData target) : Rule
{
    public override bool Evaluate() => Romance.LeftLast?.Data == target;
}

/// <summary>He has asked to see her once more before she marries somebody else, and she has not come.</summary>
public sealed record KeptWaitingRule(ActorData target) : Rule
{
    public override bool Evaluate() => Romance.Asking is { HasWaited: true } man && man.Data == target;
}

/// <summary>This is what she has just held out to somebody, whether or not he wants it.</summary>
public sealed record GivenRule(ItemData target) : Rule
{
    public override bool Evaluate() => SystemLocator.RelationSystem.LastGift == target;
}

/// <summary>She has been through this with a bachelor.</summary>
public sealed record BachelorEventCompleteRule(ActorSearcher target, BachelorEvent targetEvent) : Rule
{
    public override bool Evaluate() =>
        target.Get()?.Data is BachelorData bachelor && GLOBAL.BachelorEventBinding.HasHad(bachelor, targetEvent);
}
