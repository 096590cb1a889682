using environment;
using localization;
using rules;

namespace minigame;

/// <summary>Settings and texts of the cooking game, as authored in <c>content/minigames/cooking</c>.</summary>
public sealed record CookingData : MakingData
{
    // Difficulty by the tier of the dish: 1, 2 and 3. Dishes of tier 3 are cooked in two pans at once.
    public required Setting settingBiasa { get; init; }
    public required Setting settingBagus { get; init; }
    public required Setting settingSuperior { get; init; }

    /// <summary>Kitchens by the place in which the player cooks. All other places use <see cref="ownKitchen"/>.</summary>
    public required Dictionary<SceneData, Kitchen> kitchens { get; init; }

    /// <summary>Kitchen at home.</summary>
    public required Kitchen ownKitchen { get; init; }

    /// <summary>Kitchen with room for two pans, the same in all places.</summary>
    public required Kitchen largeKitchen { get; init; }

    /// <summary>Label of the button that drops an ingredient into the pan.</summary>
    public required BilingualText drop { get; init; }

    /// <summary>Names of the grades, which pop up when an ingredient was dropped.</summary>
    public required Dictionary<Grade, BilingualText> grades { get; init; }

    // Tutorials for cooking in one pan, and in two.
    public required TutorialEntry tutorial1Pan { get; init; }
    public required TutorialEntry tutorial2Pan { get; init; }

    // Sounds of an ingredient that flies into the pan, or past it.
    public required Sound toss { get; init; }
    public required Sound tossAway { get; init; }

    public Setting SettingFor(int tier) => tier switch { <= 1 => settingBiasa, 2 => settingBagus, _ => settingSuperior };
    public Kitchen KitchenIn(SceneData place, int pans) => pans == 2 ? largeKitchen : kitchens.GetValueOrDefault(place, ownKitchen);

    /// <summary>Pictures behind and in front of the player character, and the position of the cat.</summary>
    public sealed record Kitchen
    {
        public required Picture room { get; init; }
        public required Picture counter { get; init; }
        public float catX { get; init; } = 1500;
    }

    public sealed record TutorialEntry
    {
        /// <summary>Fact: 1 after the text was shown in the guided tutorial, 2 after it was shown in normal play.</summary>
        public required FactValue active { get; init; }

        /// <summary>Text on the card.</summary>
        public required BilingualText words { get; init; }
    }

    /// <summary>Difficulty of a pan. All lengths are in units of the board's picture.</summary>
    public sealed record Setting
    {
        /// <summary>Speed of the ingredients, in units per second.</summary>
        public float defaultSpeed { get; init; } = 200;

        /// <summary>Width of an ingredient in the hit test against the zones.</summary>
        public float defaultSize { get; init; } = 50;

        // Range for the center of the left zone. The other zones follow to its right.
        public float minPosXMainTarget { get; init; } = -300;
        public float maxPosXMainTarget { get; init; } = -50;

        // Range for the width of the perfect zone.
        public float minSizeXFirstTarget { get; init; } = 50;
        public float maxSizeXFirstTarget { get; init; } = 50;

        // Range for the widths of the zones on both sides of it.
        public float minSizeXSecondTarget { get; init; } = 100;
        public float maxSizeXSecondTarget { get; init; } = 300;
    }
}
