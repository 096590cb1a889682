/*
 * Plays the story cutscenes of the first two weeks at their places and times, and checks the
 * rewards, quests and villagers they leave behind. Each week is a table of cutscene, place, day
 * and time, which PlayWeek works through in order after marking the cutscenes outside the table as
 * complete. The last test plays no cutscene; it moves the clock and checks when the conditions of
 * one next step begin to hold. The tests share a fresh game and a CutscenePlayer, both made for
 * each test.
 */
using actor;
using chat;
using core;
using cutscene;
using economy;
using item;
using outfit;
using player;
using quest;
using rules;
using time;
using tutorial;

namespace scenes;

/// <summary>
/// Cutscenes of the first two weeks. The first week introduces fishing, cooking and crafting; the second clothes, training and
/// two new villagers.
/// </summary>
public sealed class FirstWeeksTests : IDisposable
{
    private const string Rod = "Joran Bambu", Shears = "Gunting Tanaman";

    /// <summary>
    /// These two stand apart from the table because the test with tools already in the bag plays
    /// them alone.
    /// </summary>
    private static readonly (string Cutscene, string Place, int Day, string Time)
        s_rodCutscene = ("Joran Mbah Karto", "Area 4", 3, "09:00"),
        s_shearsCutscene = ("Telur Dadar", "Rumah Ibu", 5, "09:00");

    /// <summary>
    /// PlayWeek sets the clock from each entry in turn, so entries have to stay in order of time or
    /// the calendar would run backwards.
    /// </summary>
    private static readonly (string Cutscene, string Place, int Day, string Time)[] s_firstWeek =
    [
        ("Utang", "Bank", 3, "09:00"),
        s_rodCutscene,
        s_shearsCutscene,
        ("Sandal Sebelah", "Rumah Ibu", 6, "09:00"),
    ];

    private static readonly (string Cutscene, string Place, int Day, string Time)[] s_secondWeek =
    [
        ("Kabar Pelundi", "Area 2", 6, "09:00"),
        ("Cermin", "Rumah Ibu", 7, "10:00"), // as after staying up too late
        ("Gym Togar", "Gym", 9, "09:00"),
        ("Enam Koper", "Area 2", 12, "16:00"),
    ];

    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly CutscenePlayer _cutscenePlayer;

    public FirstWeeksTests() => _cutscenePlayer = new CutscenePlayer(_driver);

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void First_week_leaves_rod_and_fish_and_shears_in_the_bag()
    {
        PlayWeek(s_firstWeek);

        // Flattens the slots into single items, so a stack of two counts as two in the checks
        // below.
        IItem[] items = [.. SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items)];
        // Sorted by name, so the expected list doesn't depend on which tool came first: "Gunting
        // Tanaman" precedes "Joran Bambu".
        Assert.Equal([Shears, Rod],
            items.Where(static item => item.ItemType == ItemType.Tool).Select(static tool => tool.Data.name).Order());
        Assert.Single(items, static item => item.ItemType is ItemType.IkanKecil or ItemType.SeafoodKecil);
        // Two tools and one catch make three, so this rules out any further item in the bag.
        Assert.Equal(3, items.Length);
        Assert.All(["Lunasi Utang Ibu", "Temui Mbah Karto", "Jual Tangkapan", "Telur Pertama"],
            quest => Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(_driver.Stage.Content.Get<QuestData>(quest)), quest));
    }

    [Fact]
    public void Player_who_already_owns_rod_and_shears_gets_other_rewards()
    {
        // The tools must be in the bag before the cutscenes run, since the rewards depend on what
        // the player owns at that moment.
        InventorySystem inventory = SystemLocator.InventorySystem;
        foreach (string tool in (string[])[Rod, Shears])
        {
            inventory.AddItem(_driver.Stage.Content.Get<ItemData>(tool), ItemQuality.Biasa);
        }

        _cutscenePlayer.OnlyTaps = true; // also works without dragging
        PlayWeek([s_rodCutscene, s_shearsCutscene]);

        // This is the whole balance, so coins gained or spent anywhere else on the way would fail
        // it as well.
        Assert.Equal(80, GLOBAL.Player.GetCurrency(Currency.Money)); // instead of another rod
        Assert.Equal(2, CountInBag("Bibit Bayam")); // instead of other shears
        Assert.Equal((1, 1), (CountInBag(Rod), CountInBag(Shears)));

        int CountInBag(string itemName) => inventory.CountInBag(_driver.Stage.Content.Get<ItemData>(itemName));
    }

    [Fact]
    public void Second_week_brings_a_dress_and_fitness_and_two_new_villagers()
    {
        // Checked beforehand, or the same check after the week would also pass for villagers who
        // had never been locked.
        Assert.All(["Tiara", "Olivia"], name => Assert.True(SystemLocator.ActorSystem.IsLocked(GameDriver.Villager(name)), name));

        PlayWeek(s_secondWeek);

        Assert.Contains(_driver.Stage.Content.Get<CostumeData>("Daster Bunga"), SystemLocator.CostumeSystem.Loadout.Equipped);
        Assert.True(GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp > 0);
        Assert.All(["Tiara", "Olivia"], name => Assert.False(SystemLocator.ActorSystem.IsLocked(GameDriver.Villager(name)), name));
        Assert.All(["Cari Kerja Lain", "Rambut Baru"],
            quest => Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(_driver.Stage.Content.Get<QuestData>(quest)), quest));
    }

    [Fact]
    public void Library_step_begins_only_after_the_message_about_the_jasmine()
    {
        FirstStep libraryStep = _driver.Stage.Content.Get<FirstStep>("Library");
        SystemLocator.GameClock.Set(Time.Parse("13:00"), new Date(4, Month.Jan, 1));
        // The clock is set before this because the completion is stamped with the current date.
        Cutscenes.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Joran Mbah Karto"), Date.Now);
        ChatScript messages = _driver.Stage.Content.Get<ChatScript>("Mama");
        // Registers only this one chat of the mother, and Single throws if the script has no chat
        // or several chats of that name.
        SystemLocator.ChatSystem.RegisterChat(messages.Chats.Single(static chat => chat.Name == "Melati")); // "jasmine"

        // The mother writes only on the next day.
        _driver.Wait(seconds: 5);
        Assert.False(libraryStep.when.AllHold());
        _driver.Sleep().Wait(seconds: 5);
        Assert.True(libraryStep.when.AllHold());

        // The step goes on after a visit to the library without the jasmine.
        _driver.SetTime("09:00").FastTravelTo("Perpus").FastTravelTo("Area 2");
        Assert.True(libraryStep.when.AllHold());
    }

    /// <summary>Completes all other cutscenes, and visits each of these places on its day.</summary>
    private void PlayWeek((string Cutscene, string Place, int Day, string Time)[] week)
    {
        // Runs before the story is enabled and before the clock moves, so the other cutscenes
        // already count as seen and can't start in place of those in the table.
        foreach (CutsceneGraph cutscene in _driver.Stage.Content.All<CutsceneGraph>())
        {
            if (!week.Any(step => step.Cutscene == cutscene.name)) Cutscenes.SetComplete(cutscene, Date.Now);
        }
        Cutscenes.IsStoryEnabled = true;
        foreach ((string cutscene, string place, int day, string time) in week)
        {
            SystemLocator.GameClock.Set(Time.Parse(time), new Date(day, Month.Jan, 1));
            // The detour through Area 1 makes each visit a real arrival. Two entries in a row can
            // share a place, as on days 5 and 6 in "Rumah Ibu", where the player would otherwise
            // be there already.
            _driver.FastTravelTo("Area 1").FastTravelTo(place);
            _cutscenePlayer.Play(_driver.Stage.Content.Get<CutsceneGraph>(cutscene));
            // What follows a cutscene must finish before the next entry changes the clock and
            // travels on.
            _driver.WaitUntil(static () => !GLOBAL.App.IsInFlow);
        }
    }
}
