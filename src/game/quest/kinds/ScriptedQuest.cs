using System.Runtime.CompilerServices;
using core;
using cutscene;
using environment;
using item;
using minigame;
using player;
using rules;

namespace quest;

/// <summary>A quest with a goal of its own in code. Which fields it uses depends on its <see cref="type"/>.</summary>
public sealed class ScriptedQuest : QuestData
{
    public required ScriptedQuestType type { get; init; }

    /// <summary>The place where the goal is reached.</summary>
    public SceneData? targetScene { get; init; }

    /// <summary>Villager or spot in that place that the direction guide points at. Null to lead only to the place.</summary>
    public string? spot { get; init; }

    /// <summary>What the player needs to buy the house or, despite the name, to pay Mother's debt: coins, stats and skills.</summary>
    public DataReq? buyHouseData { get; init; }

    /// <summary>Coins required for the wedding.</summary>
    public int moneyNeed { get; init; }

    /// <summary>Cutscene that plays when all requirements are met.</summary>
    public CutsceneGraph? cutscene { get; init; }

    /// <summary>The item to buy and bring, or null if one is drawn from the <see cref="itemCollection"/>.</summary>
    public ItemData? item { get; init; }

    /// <summary>The items of which one is drawn when the quest is created. Only used without an <see cref="item"/>.</summary>
    public ItemDataCollection? itemCollection { get; init; }

    /// <summary>Quest that starts when a cutscene completes this one. It doesn't start if the player completes this one.</summary>
    public QuestData? nextQuest { get; init; }

    /// <summary>Condition under which the quest is obsolete. A saved game that still contains it then is corrected.</summary>
    public Rule? doneWhen { get; init; }

    /// <summary>The workplace that the player knows already. Its jobs don't count as a new job.</summary>
    public WorkShop? wartegWorkShop { get; init; }

    public override IQuestInstance CreateInstance() => type switch
    {
        ScriptedQuestType.LunasiUtangIbu or ScriptedQuestType.BeliRumah =>
            new MoneyGoalQuestInstance(this, Require(buyHouseData), Require(targetScene), Require(cutscene)),
        ScriptedQuestType.Wedding => new WeddingQuest(this),
        ScriptedQuestType.PotongRambut => new CostumeQuestTracker(this, Require(targetScene)),
        ScriptedQuestType.JadianWithBachelor or ScriptedQuestType.TunanganWithBachelor or ScriptedQuestType.NikahWithBachelor =>
            new RelationStageQuest(this),
        ScriptedQuestType.BeliDiToserba =>
            new BuyAtStoreQuestInstance(this, Require(item ?? itemCollection?.RandomItem(), nameof(item)), Require(targetScene)),
        ScriptedQuestType.GetOtherJob => new GetOtherJobQuest(this, Require(wartegWorkShop), Require(targetScene)),
        ScriptedQuestType.SellItem => new SellItemQuest(this, Require(targetScene)),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    private T Require<T>(T? value, [CallerArgumentExpression(nameof(value))] string field = "") =>
        value ?? throw new InvalidOperationException($"{this} needs a value for {field}.");
}

/// <summary>What the player has to do in a <see cref="ScriptedQuest"/>.</summary>
public enum ScriptedQuestType
{
    LunasiUtangIbu, // pay Mother's debt
    BeliRumah, // buy the house
    Wedding, // save up for the wedding
    PotongRambut, // get a new hairstyle
    JadianWithBachelor, // find a boyfriend
    TunanganWithBachelor, // get engaged
    NikahWithBachelor, // get married
    BeliDiToserba, // buy an item in the general store
    GetOtherJob, // start a job at another workplace
    SellItem, // sell any item
}

/// <summary>Required coins, stats and skills.</summary>
public sealed record DataReq
{
    public required int moneyCount { get; init; }
    public IReadOnlyList<StatReq> statReq { get; init; } = [];
    public IReadOnlyList<SkillReq> skillReq { get; init; } = [];
}

/// <summary>A required level of a skill.</summary>
public sealed record SkillReq
{
    public required SkillType type { get; init; }
    public required int level { get; init; }

    internal bool IsMet => SystemLocator.SkillSystem.GetLevel(type).level >= level;
}
