using cutscene;
using item;
using localization;
using rules;

namespace quest;

/// <summary>A demand by an antagonist. The player can't refuse it, and is punished for forgetting it.</summary>
public sealed class AntagonistQuest : QuestData
{
    /// <summary>Category of the items. It selects the lines in the cutscene of a forgotten demand.</summary>
    public required AntagonistItemType type { get; init; }

    // The further the player's best romance has come, the harder the item is to get.
    public required ItemDataCollection easyCollection { get; init; } = [];
    public required ItemDataCollection mediumCollection { get; init; } = [];
    public required ItemDataCollection hardCollection { get; init; } = [];
    public int count { get; init; } = 1;
    public int dayCount { get; init; } = 7;

    /// <summary>Tells the player the consequences of a forgotten demand. {0} is the number of coins.</summary>
    public required BilingualText failure { get; init; }

    /// <summary>Fine for a forgotten demand, as a multiple of the item's price.</summary>
    public int bill { get; init; }

    /// <summary>Further consequences of a forgotten demand.</summary>
    public IReadOnlyList<Modifier> punishment { get; init; } = [];

    /// <summary>Cutscene that plays when the player character leaves the house after the last day.</summary>
    public required CutsceneGraph cutsceneFail { get; init; }

    public override IQuestInstance CreateInstance() => new AntagonistQuestInstance(this);

    /// <summary>Does nothing: a cutscene can't complete a demand, only the items can.</summary>
    public override void Complete() { }
}

/// <summary>Food, goods, or catches from the water.</summary>
public enum AntagonistItemType { Makanan, Barang, Tangkapan }
