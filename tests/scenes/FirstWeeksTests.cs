using actor;
using chat;
using core;
using cutscene;
using economy;
using item;
using journeys;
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
    private static readonly (string Scene, string Place, int Day, string Time)[] s_first =
    [
        ("Utang", "Bank", 3, "09:00"),
        ("Joran Mbah Karto", "Area 4", 3, "09:00"),
        ("Telur Dadar", "Rumah Ibu", 5, "09:00"),
        ("Sandal Sebelah", "Rumah Ibu", 6, "09:00"),
    ];

    private static readonly (string Scene, string Place, int Day, string Time)[] s_second =
    [
        ("Kabar Pelundi", "Area 2", 6, "09:00"),
        ("Cermin", "Rumah Ibu", 7, "10:00"), // as after staying up too late
        ("Gym Togar", "Gym", 9, "09:00"),
        ("Enam Koper", "Area 2", 12, "16:00"),
    ];

    private readonly Play _play = new Play(seed: 4).BeginGame();
    private readonly Pupil _pupil;

    public FirstWeeksTests() => _pupil = new Pupil(_play.Stage, () => _play.Wait(seconds: 1 / 60f));

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void First_week_leaves_rod_and_fish_and_shears_in_the_bag()
    {
        Live(s_first);

        IItem[] things = [.. SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items)];
        Assert.Equal(["Gunting Tanaman", "Joran Bambu"],
            things.Where(static thing => thing.ItemType == ItemType.Tool).Select(static tool => tool.Data.name).Order());
        Assert.Single(things, static thing => thing.ItemType is ItemType.IkanKecil or ItemType.SeafoodKecil);
        Assert.Equal(3, things.Length);
        Assert.All(["Lunasi Utang Ibu", "Temui Mbah Karto", "Jual Tangkapan", "Telur Pertama"],
            quest => Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(_play.Stage.Content.Get<QuestData>(quest)), quest));
    }

    [Fact]
    public void Player_who_already_owns_rod_and_shears_gets_other_rewards()
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach (string tool in (string[])["Joran Bambu", "Gunting Tanaman"])
        {
            hers.AddItem(_play.Stage.Content.Get<ItemData>(tool), ItemQuality.Biasa);
        }

        _pupil.OnlyTaps = true; // also works without dragging
        Live([s_first[1], s_first[2]]);

        Assert.Equal(80, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.All([("Joran Bambu", 1), ("Gunting Tanaman", 1), ("Bibit Bayam", 2)],
            thing => Assert.Equal(thing.Item2, hers.CountInBag(_play.Stage.Content.Get<ItemData>(thing.Item1))));
    }

    [Fact]
    public void Second_week_brings_a_dress_and_fitness_and_two_new_villagers()
    {
        Assert.All(["Tiara", "Olivia"], name => Assert.True(SystemLocator.ActorSystem.IsLocked(Play.Villager(name)), name));

        Live(s_second);

        Assert.Contains(_play.Stage.Content.Get<CostumeData>("Daster Bunga"), SystemLocator.CostumeSystem.Loadout.Equipped);
        Assert.True(GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp > 0);
        Assert.All(["Tiara", "Olivia"], name => Assert.False(SystemLocator.ActorSystem.IsLocked(Play.Villager(name)), name));
        Assert.All(["Cari Kerja Lain", "Rambut Baru"],
            quest => Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(_play.Stage.Content.Get<QuestData>(quest)), quest));
    }

    [Fact]
    public void Library_step_begins_only_after_the_message_about_the_jasmine()
    {
        FirstStep library = _play.Stage.Content.Get<FirstStep>("Library");
        SystemLocator.GameClock.Set(Time.Parse("13:00"), new Date(4, Month.Jan, 1));
        Scenes.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Joran Mbah Karto"), Date.Now);
        ChatScript mother = _play.Stage.Content.Get<ChatScript>("Mama");
        SystemLocator.ChatSystem.RegisterChat(mother.Chats.Single(static chat => chat.Name == "Melati"));
        _play.Wait(seconds: 5);
        Assert.False(library.when.AllHold());

        _play.Sleep().Wait(seconds: 5);
        Assert.True(library.when.AllHold());

        _play.At("09:00").RideTo("Perpus").RideTo("Area 2");
        Assert.True(library.when.AllHold()); // the jasmine isn't delivered yet
    }

    /// <summary>Completes all other cutscenes, and visits each of these places on its day.</summary>
    private void Live((string Scene, string Place, int Day, string Time)[] week)
    {
        foreach (CutsceneGraph scene in _play.Stage.Content.All<CutsceneGraph>())
        {
            if (!week.Any(step => step.Scene == scene.name)) Scenes.SetComplete(scene, Date.Now);
        }
        Scenes.IsStoryEnabled = true;
        foreach ((string scene, string place, int day, string time) in week)
        {
            SystemLocator.GameClock.Set(Time.Parse(time), new Date(day, Month.Jan, 1));
            _play.RideTo("Area 1").RideTo(place);
            Watch(_play.Stage.Content.Get<CutsceneGraph>(scene));
        }
    }

    /// <summary>Plays a cutscene to its end: turns pages, picks the first answers, and completes all tasks.</summary>
    private void Watch(CutsceneGraph scene)
    {
        _play.WaitUntil(() => Scenes.Playback?.Scene == scene);
        while (Scenes.IsPlaying)
        {
            if (!_pupil.Act()) _play.Strike(Key.D1, Key.Enter);
            _play.Wait(seconds: 0.4f);
        }
        _play.WaitUntil(static () => !GLOBAL.App.IsInFlow);
        Assert.True(Scenes.IsComplete(scene));
    }
}
