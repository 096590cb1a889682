using System.Runtime.CompilerServices;
using core;
using cutscene;
using environment;
using item;
using minigame;
using player;
using rules;

namespace quest;

/// <summary>One of the goals that the game itself knows. Which fields count depends on its <see cref="type"/>.</summary>
public sealed class ScriptedQuest : QuestData
{
    public required ScriptedQuestType type { get; init; }

    /// <summary>Where it is done.</summary>
    public SceneData? targetScene { get; init; }

    /// <summary>Whom of that place she is led to, if a way to its door is not enough.</summary>
    public string? spot { get; init; }

    /// <summary>What she must have and know for the debt or the house.</summary>
    public DataReq? buyHouseData { get; init; }

    /// <summary>What she must have in her purse to marry.</summary>
    public int moneyNeed { get; init; }

    /// <summary>What happens when she has all it takes.</summary>
    public CutsceneGraph? cutscene { get; init; }

    /// <summary>What she is to buy and bring: this, or one of <see cref="itemCollection"/>.</summary>
    public ItemData? item { get; init; }

    /// <inheritdoc cref="item"/>
    public ItemDataCollection? itemCollection { get; init; }

    /// <summary>What is asked of her as soon as a scene has brought this to its end.</summary>
    public QuestData? nextQuest { get; init; }

    /// <summary>A saved game that still holds this, although it has happened long ago, is put right.</summary>
    public Rule? doneWhen { get; init; }

    /// <summary>Where she works already.</summary>
    public WorkShop? wartegWorkShop { get; init; }

    public override IQuestInstance CreateInstance() => type switch
    {
        ScriptedQuestType.LunasiUtangIbu or ScriptedQuestType.BeliRumah =>
            new MoneyGoalQuestInstance(this, Need(buyHouseData), Need(targetScene), Need(cutscene)),
        ScriptedQuestType.Wedding => new WeddingQuest(this),
        ScriptedQuestType.PotongRambut => new CostumeQuestTracker(this, Need(targetScene)),
        ScriptedQuestType.JadianWithBachelor or ScriptedQuestType.TunanganWithBachelor or ScriptedQuestType.NikahWithBachelor =>
            new RelationStageQuest(this),
        ScriptedQuestType.BeliDiToserba =>
            new BuyAtStoreQuestInstance(this, Need(item ?? itemCollection?.RandomItem(), nameof(item)), Need(targetScene)),
        ScriptedQuestType.GetOtherJob => new GetOtherJobQuest(this, Need(wartegWorkShop), Need(targetScene)),
        ScriptedQuestType.SellItem => new SellItemQuest(this, Need(targetScene)),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    private T Need<T>(T? value, [CallerArgumentExpression(nameof(value))] string field = "") =>
        value ?? throw new InvalidOperationException($"{this} has no {field}, so nobody can ask it of her.");
}

public enum ScriptedQuestType
{
    LunasiUtangIbu, BeliRumah, Wedding, PotongRambut, JadianWithBachelor,
    TunanganWithBachelor, NikahWithBachelor, BeliDiToserba, GetOtherJob, SellItem,
}

/// <summary>Coins in her purse, and how good she must be at what.</summary>
public sealed record DataReq
{
    public required int moneyCount { get; init; }
    public IReadOnlyList<StatReq> statReq { get; init; } = [];
    public IReadOnlyList<SkillReq> skillReq { get; init; } = [];
}

/// <summary>How skilled her hands must be.</summary>
public sealed record SkillReq
{
    public required SkillType type { get; init; }
    public required int level { get; init; }

    internal bool IsMet => SystemLocator.SkillSystem.GetLevel(type).level >= level;
}
