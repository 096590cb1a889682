using core;
using environment;
using rules;
using time;
using userInterface;

namespace audio;

/// <summary>All sounds that the code plays, by their purpose. The files are in <c>content/sound</c>.</summary>
public sealed record SoundLibrary
{
    // Music
    public required Sound mainMenu { get; init; }
    public required Sound indoorMusic { get; init; }
    public required Sound morningOutdoor { get; init; } // from 6:00
    public required Sound dayOutdoor { get; init; } // from 11:00
    public required Sound noonOutdoor { get; init; } // from 15:00

    /// <summary>Outdoors from 21:00, and indoors from 22:00, both until midnight.</summary>
    public required Sound afterNoonOutdoor { get; init; }

    /// <summary>Indoor places with their own music.</summary>
    public IReadOnlyDictionary<SceneData, Sound> overrideScene { get; init; } = new Dictionary<SceneData, Sound>();

    /// <summary>Music for special occasions. The first one whose conditions hold replaces the default music.</summary>
    public IReadOnlyList<Occasion> occasions { get; init; } = [];

    // Weather. Loops such as rain are in the soundscapes.
    public required Sound thunder { get; init; }

    /// <summary>Short sounds for the letters of a dialogue, see <see cref="ClipFor(char)"/>.</summary>
    public required IReadOnlyList<Sound> letters { get; init; } = [];

    // Buttons and panels
    public required Sound button { get; init; }
    public required Sound buttonError { get; init; }
    public required Sound openWindow { get; init; }
    public required Sound closeWindow { get; init; }
    public required Sound openInventory { get; init; }
    public required Sound closeInventory { get; init; }
    public required Sound phoneNotif { get; init; }

    // The player's gains
    public required Sound statUp { get; init; }
    public required Sound levelUp { get; init; }
    public required Sound npcRelationUp { get; init; }
    public required Sound earnCoins { get; init; }

    // Walking and travelling
    public required Sound doorMove { get; init; }
    public required Sound doorStop { get; init; }
    public required Sound locked { get; init; }
    public required Sound footStep { get; init; }
    public required IReadOnlyList<Sound> footSteps { get; init; } = [];
    public required Sound fastTravel { get; init; }

    // Bag and shop
    public required Sound pickUpBag { get; init; }
    public required Sound onDropBag { get; init; }
    public required Sound garbage { get; init; }

    // Buttons for the number of items to buy or sell: more, less, and no more possible in either direction.
    public required Sound add { get; init; }
    public required Sound sub { get; init; }
    public required Sound full { get; init; }
    public required Sound depleted { get; init; }

    // Dressing
    public required Sound dressUp1 { get; init; } // the worn clothes have changed
    public required Sound dressUp2 { get; init; } // tap on the empty hanger
    public required Sound dressUp3 { get; init; } // the wardrobe opens

    // Cooking and fishing
    public required Sound enterCooking { get; init; }
    public required Sound startCooking { get; init; }
    public required Sound perfectClick { get; init; }
    public required Sound greatClick { get; init; }
    public required Sound cookingSuccess { get; init; }
    public required Sound cookingFail { get; init; }
    public required Sound enterFishing { get; init; }
    public required Sound reelGain { get; init; }

    // Work
    public required Sound enterWork { get; init; }
    public required Sound startWork { get; init; }
    public required Sound quitWork { get; init; }
    public required Sound staminaOut { get; init; }
    public required Sound timeOut { get; init; }

    /// <summary>The music for the current place, time and occasion, or null if the last music goes on.</summary>
    public Sound? MusicNow =>
        occasions.FirstOrDefault(static occasion => occasion.IsNow)?.music ?? MusicFor(GLOBAL.CurrentScene, GLOBAL.CurrentTime.hour);

    /// <summary>The music of a place at this hour. Null outdoors after midnight: the last music then goes on.</summary>
    public Sound? MusicFor(SceneData place, int hour) => (place.layout is { IsUnderOpenSky: true }, hour) switch
    {
        (true, < 6) => null,
        (true, < 11) => morningOutdoor,
        (true, < 15) => dayOutdoor,
        (true, < 21) => noonOutdoor,
        (true, _) or (false, >= 22) => afterNoonOutdoor,
        _ => overrideScene.GetValueOrDefault(place, indoorMusic),
    };

    public Sound? ClipFor(ButtonSound click) => click switch
    {
        ButtonSound.Success => button,
        ButtonSound.Error => buttonError,
        ButtonSound.Open => openWindow,
        ButtonSound.Close => closeWindow,
        ButtonSound.OpenInventory => openInventory,
        ButtonSound.CloseInventory => closeInventory,
        _ => null,
    };

    /// <summary>The sound of a letter while a dialogue is written. Each letter has the same sound each time.</summary>
    public Sound? ClipFor(char character) => letters.Count == 0 ? null : letters[character % letters.Count];

    /// <summary>An occasion with its own music, such as a villager playing the guitar.</summary>
    public sealed class Occasion
    {
        public required Sound music { get; init; }
        public required Rule[] when { get; init; } = [];

        internal bool IsNow => when.AllHold();
    }
}
