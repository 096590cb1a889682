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
/// Keeps in a save what no other system owns: the time, the place where she stands, her home, her husband, and all facts.
/// While she plays, they stand in <see cref="GLOBAL"/>. Whatever she gets comes by here on its way into her bag.
/// </summary>
public sealed class PlayerSystem : IGameSystem, ISharedDataSystem
{
    // The oldest saves say 0 for both, or nothing at all.
    private const int Nobody = -1;
    private const int NoWedding = -1;

    public string Alias => "PlayerSystem";
    public LocalizeString Keeps => LeftOutTexts.Story;

    /// <summary>
    /// What the last loaded game said; before that, what every game begins with.
    /// She can always walk from where it puts her.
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
            lastSave = Write(GLOBAL.LastServerTime),
            time = Time.Now,
            date = Date.Now,
            perpusMember = GLOBAL.LibraryMember,
            playerHouse = GLOBAL.HomeScene.name,
            lastScene = GLOBAL.CurrentScene.name,
            facts = APP.SaveFacts(),
            haveHouse = GLOBAL.HaveHouse,
            weddingCutsceneID = GLOBAL.WeddingCutscene?.id ?? NoWedding,
            husbandId = GLOBAL.Husband?.id ?? Nobody,
            playerPosX = position.X,
            playerPosy = position.Y,
            life = GLOBAL.Life,
        };
    }

    public void Load(SavedPart saved)
    {
        Record = StandSomewhere(Read(saved), saved);
        SystemLocator.GameClock.Set(Record.time, Record.date); // first: the last save is remembered with the hour that it shows
        // Older saves wrote it in some other form.
        GLOBAL.LastSaveTime = DateTime.TryParse(Record.lastSave, CultureInfo.InvariantCulture, out DateTime time)
            ? time
            : GLOBAL.NeverSaved;
        GLOBAL.Life = Record.life;
        GLOBAL.LibraryMember = Record.perpusMember;
        GLOBAL.Husband = FindHusband(saved);
        GLOBAL.WeddingCutscene = FindWedding(saved);
        LoadFacts(saved);
        (GLOBAL.HaveHouse, GLOBAL.HomeScene) = (false, GLOBAL.MotherHouseScene);
        if (Record.haveHouse || OwnHouse.IsKnownToStory) OwnHouse.MoveIn(); // the story may know it, and the rest of the save not
    }

    private static SerializeData DefaultRecord()
    {
        SceneData home = GLOBAL.MotherHouseScene;
        return new SerializeData
        {
            lastSave = Write(GLOBAL.NeverSaved),
            playerHouse = home.name,
            lastScene = home.name,
            playerPosX = home.defaultSpawnPosition.X,
            playerPosy = home.defaultSpawnPosition.Y,
        };
    }

    private static SerializeData Read(SavedPart saved)
    {
        SerializeData usual = DefaultRecord();
        return new SerializeData
        {
            lastSave = saved.Read("lastSave", usual.lastSave),
            time = saved.Read("time", usual.time, static time => time.Exists()),
            date = saved.Read("date", usual.date, static date => date.Exists()),
            perpusMember = saved.Read("perpusMember", usual.perpusMember),
            playerHouse = saved.Read("playerHouse", usual.playerHouse),
            lastScene = saved.Read("lastScene", usual.lastScene),
            facts = saved.Read("facts", usual.facts),
            haveHouse = saved.Read("haveHouse", usual.haveHouse),
            weddingCutsceneID = saved.Read("weddingCutsceneID", usual.weddingCutsceneID),
            husbandId = saved.Read("husbandId", usual.husbandId),
            playerPosX = saved.Read("playerPosX", usual.playerPosX),
            playerPosy = saved.Read("playerPosy", usual.playerPosy),
            life = saved.Read("life", usual.life),
        };
    }

    /// <summary>
    /// A place can be gone, or be built differently now. Then she begins where one arrives there, or else at her mother's.
    /// </summary>
    private static SerializeData StandSomewhere(SerializeData record, SavedPart saved)
    {
        if (!SystemLocator.EnvironmentSystem.TryGetScene(record.lastScene, out SceneData? place) || place.layout is null)
        {
            saved.LeaveOut("she stands in a place where nobody can be");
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

        saved.LeaveOut($"nobody here can be husband {Record.husbandId}");
        return null;
    }

    private CutsceneGraph? FindWedding(SavedPart saved)
    {
        if (Record.weddingCutsceneID <= 0) return null;
        if (SystemLocator.CutsceneSystem.TryGetById(Record.weddingCutsceneID, out CutsceneGraph? wedding)) return wedding;

        saved.LeaveOut($"there is no wedding {Record.weddingCutsceneID}");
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
            saved.LeaveOut($"the facts cannot be read: {damage.Message}");
        }
    }

    private static void OnItemsObtained(ItemsObtainedEvent got)
    {
        foreach (IItem item in got.items) SystemLocator.InventorySystem.AddItem(item);
    }

    private static string Write(DateTime time) => time.ToString("G", CultureInfo.InvariantCulture);

    /// <summary>Its part of a save. The names stand in every saved game, the small y too.</summary>
    [JsonNumberHandling(JsonNumberHandling.AllowNamedFloatingPointLiterals)] // wherever she has got to: it must not keep her from saving
    public sealed record SerializeData
    {
        public string lastSave { get; init; } = "";
        public Time time { get; init; } = Time._9AM;
        public Date date { get; init; } = Date.DayOne;
        public bool perpusMember { get; init; }

        /// <summary>Only written: whether she has a house tells which one is her home.</summary>
        public string playerHouse { get; init; } = "";
        public string lastScene { get; init; } = "";

        /// <summary>A text of its own: see <see cref="rules.FactsRecord"/>.</summary>
        public string facts { get; init; } = "";
        public bool haveHouse { get; init; }

        /// <summary>The wedding that waits for its Sunday.</summary>
        public int weddingCutsceneID { get; init; } = NoWedding;
        public int husbandId { get; init; } = Nobody;
        public float playerPosX { get; init; }
        public float playerPosy { get; init; }

        [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
        public int life { get; init; }
    }
}
