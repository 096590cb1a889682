using environment;
using localization;
using rules;

namespace minigame;

/// <summary>Settings and texts of the crafting game, as authored in <c>content/minigames/crafting</c>.</summary>
public sealed record CraftingData : MakingData
{
    // Difficulty by the tier of the item: 1, 2 and 3.
    public required Setting settingBiasa { get; init; }
    public required Setting settingBagus { get; init; }
    public required Setting settingSuperior { get; init; }

    /// <summary>The tools that can occur in a sequence. The highest difficulty uses all of them.</summary>
    public required Symbol[] iconCraft { get; init; }

    /// <summary>Backgrounds by the place in which the player crafts. All other places use <see cref="ownRoom"/>.</summary>
    public required Dictionary<SceneData, Picture> rooms { get; init; }

    /// <summary>Background at home.</summary>
    public required Picture ownRoom { get; init; }

    /// <summary>Fact that is 0 until the player crafts for the first time. Mistakes cost nothing then.</summary>
    public required FactValue tutorial { get; init; }

    // Texts for memorising a sequence, for repeating it, and after a correct answer.
    public required BilingualText IngatBaikBaik { get; init; }
    public required BilingualText BuatUlang { get; init; }
    public required BilingualText KamuBerhasil { get; init; }

    /// <summary>Label of the button that clears the answer.</summary>
    public required BilingualText reset { get; init; }

    public Setting SettingFor(int tier) => tier switch { <= 1 => settingBiasa, 2 => settingBagus, _ => settingSuperior };
    public Picture RoomIn(SceneData place) => rooms.GetValueOrDefault(place, ownRoom);

    /// <summary>A tool. Each has its own note, so that the player can also remember a sequence as a melody.</summary>
    public sealed record Symbol
    {
        public required Picture icon { get; init; }
        public required Sound note { get; init; }
    }

    /// <summary>Difficulty: how much the player has to remember.</summary>
    public sealed record Setting
    {
        /// <summary>Number of sequences to repeat.</summary>
        public required int totalPlay { get; init; }

        /// <summary>Seconds for which a sequence is shown. 0 means no limit.</summary>
        public required int time { get; init; }

        /// <summary>Length of each sequence, and number of tools to choose from.</summary>
        public required int countMain { get; init; }
    }
}
