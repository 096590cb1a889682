using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using actor;
using core;
using cutscene;
using environment;
using gameEvent;
using item;
using localization;
using online;
using player;
using time;

namespace flows;

/// <summary>
/// Saves and loads what no other system owns: the time, the player's position, home and husband, and all facts. During the game,
/// these are members of <see cref="GLOBAL"/>. Also puts received items into the player's bag.
/// </summary>
public sealed class PlayerSystem : IGameSystem, ISharedDataSystem
{
    // The oldest saves have 0 for both, or no value.
    private const int NoHusband = -1;
    private const int NoWedding = -1;

    public string Alias => "PlayerSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Story;

    /// <summary>
    /// Data of the last loaded game, or the initial data of a new one. Its position can always be reached on foot.
    /// </summary>
    public SerializeData Record { get; private set; } = new();

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void NewGame()
    {
        Record = DefaultRecord();
        EVENT.Register<ItemsObtainedEvent>(OnItemsObtained);
    }

    public object Save()
    {
        Vector2 position = GLOBAL.Player.Position;
        return new SerializeData
        {
            lastSave = FormatTime(GLOBAL.LastServerTime),
            time = Time.Now,
            date = Date.Now,
            perpusMember = GLOBAL.LibraryMember,
            playerHouse = GLOBAL.HomeScene.name,
            lastScene = GLOBAL.CurrentScene.name,
            facts = APP.SaveFacts(),
            haveHouse = GLOBAL.HaveHouse,
            weddingCutsceneID = GLOBAL.WeddingCutscene?.id ?? NoWedding,
            husbandId = GLOBAL.Husband?.id ?? NoHusband,
            playerPosX = position.X,
            playerPosy = position.Y,
            life = GLOBAL.LifeId,
        };
    }

    public void Load(SavedPart saved)
    {
        Record = CorrectPosition(Read(saved), saved);
        // Must come first: setting LastSaveTime also stores the time of the game clock.
        SystemLocator.GameClock.Set(Record.time, Record.date);
        // Older saves use other date formats.
        GLOBAL.LastSaveTime = DateTime.TryParse(Record.lastSave, CultureInfo.InvariantCulture, out DateTime time)
            ? time
            : GLOBAL.NeverSaved;
        GLOBAL.LifeId = Record.life;
        GLOBAL.LibraryMember = Record.perpusMember;
        GLOBAL.Husband = FindHusband(saved);
        GLOBAL.WeddingCutscene = FindWedding(saved);
        LoadFacts(saved);
        GLOBAL.HaveHouse = false;
        GLOBAL.HomeScene = GLOBAL.MotherHouseScene;
        if (Record.haveHouse || OwnHouse.IsOwnedInStory) OwnHouse.MoveIn(); // some saves have only the story's fact
    }

    private static SerializeData DefaultRecord()
    {
        SceneData home = GLOBAL.MotherHouseScene;
        return new SerializeData
        {
            lastSave = FormatTime(GLOBAL.NeverSaved),
            playerHouse = home.name,
            lastScene = home.name,
            playerPosX = home.defaultSpawnPosition.X,
            playerPosy = home.defaultSpawnPosition.Y,
        };
    }

    private static SerializeData Read(SavedPart saved)
    {
        SerializeData defaults = DefaultRecord();
        return new SerializeData
        {
            lastSave = saved.Read("lastSave", defaults.lastSave),
            time = saved.Read("time", defaults.time, static time => time.IsValid()),
            date = saved.Read("date", defaults.date, static date => date.IsValid()),
            perpusMember = saved.Read("perpusMember", defaults.perpusMember),
            playerHouse = saved.Read("playerHouse", defaults.playerHouse),
            lastScene = saved.Read("lastScene", defaults.lastScene),
            facts = saved.Read("facts", defaults.facts),
            haveHouse = saved.Read("haveHouse", defaults.haveHouse),
            weddingCutsceneID = saved.Read("weddingCutsceneID", defaults.weddingCutsceneID),
            husbandId = saved.Read("husbandId", defaults.husbandId),
            playerPosX = saved.Read("playerPosX", defaults.playerPosX),
            playerPosy = saved.Read("playerPosy", defaults.playerPosy),
            life = saved.Read("life", defaults.life),
        };
    }

    /// <summary>
    /// Corrects a position that no longer exists or can't be reached: the player character starts at the place's default spawn
    /// position, or at Mother's house.
    /// </summary>
    private static SerializeData CorrectPosition(SerializeData record, SavedPart saved)
    {
        if (!SystemLocator.EnvironmentSystem.TryGetScene(record.lastScene, out SceneData? place) || place.layout is null)
        {
            saved.Skip("the place of the player character does not exist");
            place = GLOBAL.MotherHouseScene;
        }
        else if (place.CanBeReached(new Vector2(record.playerPosX, record.playerPosy))) return record;

        Vector2 start = place.defaultSpawnPosition;
        return record with { lastScene = place.name, playerPosX = start.X, playerPosy = start.Y };
    }

    private BachelorData? FindHusband(SavedPart saved)
    {
        if (Record.husbandId <= 0) return null;
        if (SystemLocator.ActorSystem.TryGetActor(Record.husbandId, out IActor? actor) && actor.Data is BachelorData husband)
        {
            return husband;
        }

        saved.Skip($"there is no bachelor {Record.husbandId}");
        return null;
    }

    private CutsceneGraph? FindWedding(SavedPart saved)
    {
        if (Record.weddingCutsceneID <= 0) return null;
        if (SystemLocator.CutsceneSystem.TryGetById(Record.weddingCutsceneID, out CutsceneGraph? wedding)) return wedding;

        saved.Skip($"there is no wedding cutscene {Record.weddingCutsceneID}");
        return null;
    }

    private void LoadFacts(SavedPart saved)
    {
        try
        {
            APP.LoadFacts(Record.facts);
        }
        catch (JsonException damage)
        {
            saved.Skip($"the facts cannot be read: {damage.Message}");
        }
    }

    private static void OnItemsObtained(ItemsObtainedEvent obtained)
    {
        foreach (IItem item in obtained.items) SystemLocator.InventorySystem.AddItem(item);
    }

    private static string FormatTime(DateTime time) => time.ToString("G", CultureInfo.InvariantCulture);

    /// <summary>
    /// Data of this system in a save. The member names must stay as they are in existing saves, even the lower-case y.
    /// </summary>
    [JsonNumberHandling(JsonNumberHandling.AllowNamedFloatingPointLiterals)] // NaN must not prevent saving
    public sealed record SerializeData
    {
        /// <summary>Real time of saving, in the invariant culture.</summary>
        public string lastSave { get; init; } = "";

        // Time and date in the game.
        public Time time { get; init; } = Time._9AM;
        public Date date { get; init; } = Date.DayOne;

        /// <summary>Whether the player has a library card.</summary>
        public bool perpusMember { get; init; }

        /// <summary>Written, but not used: the home follows from <see cref="haveHouse"/>.</summary>
        public string playerHouse { get; init; } = "";

        /// <summary>Place of the player character.</summary>
        public string lastScene { get; init; } = "";

        /// <summary>JSON text, see <see cref="rules.FactsRecord"/>.</summary>
        public string facts { get; init; } = "";
        public bool haveHouse { get; init; }

        /// <summary>Cutscene of the planned wedding, which takes place on the next Sunday.</summary>
        public int weddingCutsceneID { get; init; } = NoWedding;
        public int husbandId { get; init; } = NoHusband;
        public float playerPosX { get; init; }
        public float playerPosy { get; init; }

        /// <summary>Number of the playthrough, or 0 in saves of older versions.</summary>
        [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
        public int life { get; init; }
    }
}
