using environment;
using localization;
using rules;

namespace minigame;

/// <summary>How crafting plays and looks, as authors wrote it down.</summary>
public sealed record CraftingData : MakingData
{
    /// <summary>For things of tier 1, 2 and 3.</summary>
    public required Setting settingBiasa { get; init; }
    public required Setting settingBagus { get; init; }
    public required Setting settingSuperior { get; init; }

    /// <summary>What she has to remember. The hardest orders need them all.</summary>
    public required Symbol[] iconCraft { get; init; }

    /// <summary>Where she works, by the place from which she comes. Everywhere else it is her own room.</summary>
    public required Dictionary<SceneData, Picture> rooms { get; init; }
    public required Picture ownRoom { get; init; }

    /// <summary>Whether she has ever made something. The first time it costs nothing to go wrong.</summary>
    public required FactValue tutorial { get; init; }

    // What she reads while she looks, while she answers, and after an order that was right.
    public required Wording IngatBaikBaik { get; init; }
    public required Wording BuatUlang { get; init; }
    public required Wording KamuBerhasil { get; init; }

    /// <summary>On the button that clears her answers.</summary>
    public required Wording reset { get; init; }

    public Setting SettingFor(int tier) => tier switch { <= 1 => settingBiasa, 2 => settingBagus, _ => settingSuperior };
    public Picture RoomIn(SceneData place) => rooms.GetValueOrDefault(place, ownRoom);

    /// <summary>A tool. Each has a note of its own, so that one can hum an order.</summary>
    public sealed record Symbol
    {
        public required Picture icon { get; init; }
        public required Sound note { get; init; }
    }

    /// <summary>How much there is to remember.</summary>
    public sealed record Setting
    {
        /// <summary>How many orders she has to get right.</summary>
        public required int totalPlay { get; init; }

        /// <summary>How many seconds she sees each. With 0 she looks as long as she likes.</summary>
        public required int time { get; init; }

        /// <summary>How long each is, and how many tools there are to choose from.</summary>
        public required int countMain { get; init; }
    }
}
