using cutscene;
using item;
using localization;
using rules;

namespace quest;

/// <summary>Somebody demands something, and cannot be refused.</summary>
public sealed class AntagonistQuest : QuestData
{
    /// <summary>What kind of things it is about: each has its own words in the scene of a forgotten wish.</summary>
    public required AntagonistItemType type { get; init; }

    // The further her romance is, the harder it is to get.
    public required ItemDataCollection easyCollection { get; init; } = [];
    public required ItemDataCollection mediumCollection { get; init; } = [];
    public required ItemDataCollection hardCollection { get; init; } = [];
    public int count { get; init; } = 1;
    public int dayCount { get; init; } = 7;

    /// <summary>What it means for her when she has forgotten it; {0} are the coins.</summary>
    public required Wording failure { get; init; }

    /// <summary>How many times the price of the thing she pays then.</summary>
    public int bill { get; init; }

    /// <summary>What else comes of it.</summary>
    public IReadOnlyList<Modifier> punishment { get; init; } = [];

    /// <summary>What happens when she leaves the house and has forgotten it.</summary>
    public required CutsceneGraph cutsceneFail { get; init; }

    public override IQuestInstance CreateInstance() => new AntagonistQuestInstance(this);

    /// <summary>Only what she brings ends it.</summary>
    public override void Complete() { }
}

/// <summary>Food, goods, or what lives in the water.</summary>
public enum AntagonistItemType { Makanan, Barang, Tangkapan }
