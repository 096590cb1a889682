using environment;
using localization;
using rules;

namespace minigame;

/// <summary>How cooking plays and looks, as authors wrote it down.</summary>
public sealed record CookingData : MakingData
{
    /// <summary>For dishes of tier 1, 2 and 3. The last are cooked in two pans at once.</summary>
    public required Setting settingBiasa { get; init; }
    public required Setting settingBagus { get; init; }
    public required Setting settingSuperior { get; init; }

    /// <summary>Where she cooks, by the place from which she comes. Everywhere else it is her own kitchen.</summary>
    public required Dictionary<SceneData, Kitchen> kitchens { get; init; }
    public required Kitchen ownKitchen { get; init; }

    /// <summary>The one with room for two pans.</summary>
    public required Kitchen largeKitchen { get; init; }

    /// <summary>On the button that drops something into the pan.</summary>
    public required Wording drop { get; init; }
    public required Dictionary<Grade, Wording> grades { get; init; }

    // What she is told before her first dish in one pan, and in two.
    public required Lesson tutorial1Pan { get; init; }
    public required Lesson tutorial2Pan { get; init; }

    /// <summary>Something flies into the pan, or past it.</summary>
    public required Sound toss { get; init; }
    public required Sound tossAway { get; init; }

    public Setting SettingFor(int tier) => tier switch { <= 1 => settingBiasa, 2 => settingBagus, _ => settingSuperior };
    public Kitchen KitchenIn(SceneData place, int pans) => pans == 2 ? largeKitchen : kitchens.GetValueOrDefault(place, ownKitchen);

    /// <summary>What lies behind her and what before her, and where the cat sits.</summary>
    public sealed record Kitchen
    {
        public required Picture room { get; init; }
        public required Picture counter { get; init; }
        public float catX { get; init; } = 1500;
    }

    public sealed record Lesson
    {
        /// <summary>1 when she has had it beside somebody, 2 when she has had it on her own.</summary>
        public required FactValue active { get; init; }
        public required Wording words { get; init; }
    }

    /// <summary>How hard it is to put something into the pan. All sizes are those of the board.</summary>
    public sealed record Setting
    {
        /// <summary>How far things slide in a second.</summary>
        public float defaultSpeed { get; init; } = 200;

        /// <summary>How much of a thing counts: this must be over a zone.</summary>
        public float defaultSize { get; init; } = 50;

        // Where the middle of the first zone may lie. The others follow on its right.
        public float minPosXMainTarget { get; init; } = -300;
        public float maxPosXMainTarget { get; init; } = -50;

        // How wide the perfect zone may be.
        public float minSizeXFirstTarget { get; init; } = 50;
        public float maxSizeXFirstTarget { get; init; } = 50;

        // How wide the zones on both sides of it may be.
        public float minSizeXSecondTarget { get; init; } = 100;
        public float maxSizeXSecondTarget { get; init; } = 300;
    }
}
