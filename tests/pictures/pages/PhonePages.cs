/*
 * Brings the game into known states and opens the panels of the phone in them. Each method first
 * calls startAt, then loads or changes the chats, relations, rewards, unlocked places or
 * cutscenes, and opens a panel last, so that the panel shows the prepared data. Open is the shared
 * last step for chats, people and map, and can also click a button to go one level deeper.
 * ShowFirstTimeHint ends at the HUD instead of a panel.
 */
using actor;
using chat;
using core;
using cutscene;
using dialog;
using environment;
using item;
using phone;
using quest;
using relation;
using time;
using userInterface;

namespace pictures;

/// <summary>Panels of the phone, with the content of the reference pictures.</summary>
internal sealed class PhonePages(Stage stage, Action<string, string> startAt)
{
    // Conversations with Ibu, Reza, Mang Pepeng, Tiara and Bu Nina.
    private const string Chats = """
        {"version":1,"chats":[
          {"actor":6,"lines":[
            {"isPlayer":false,"text":"Nak.","day":72},
            {"isPlayer":false,"text":"Nak, tempe di rumah habis.","day":72}],"waiting":[]},
          {"actor":4,"lines":[
            {"isPlayer":false,"text":"Kopi pagi ini gambar hatinya berhasil.","day":72},
            {"isPlayer":false,"text":"Kata Dinda mirip bebek.","day":72},
            {"isPlayer":true,"text":"Bebeknya cantik, kok.","day":72},
            {"isPlayer":false,"text":"Hari Minggu sore aku main gitar di Alun-Alun. Datang, ya? Kursinya banyak.","day":72}],"waiting":[],
            "playing":"quest Reza Hangout1 start","node":NODE},
          {"actor":10,"lines":[{"isPlayer":false,"text":"Ojek siap. Aku juga, lima menit lagi.","day":71}],"waiting":[]},
          {"actor":7,"lines":[{"isPlayer":false,"text":"Beritanya belum terjadi, tapi sudah kusebarkan.","day":71}],"waiting":[]},
          {"actor":9,"lines":[{"isPlayer":false,"text":"Sudah makan, Nduk?","day":70}],"waiting":[]}]}
        """;

    /// <summary>
    /// The points are totals to reach, not amounts to add; OpenPeople works out the difference.
    /// </summary>
    private static readonly (string Villager, int Points)[] s_relations =
    [
        ("Mama", 0), ("Reza", 245), ("Dinda", 170), ("Bu Nina", 200), ("Mang Pepeng", 20), ("Koh Afen", 170), ("Pak Danu", 0),
        ("Mbah Karto", 170), ("Angga", 10),
    ];

    public ScreenshotPage[] All =>
    [
        new("phone-chats", _ => OpenChats()),
        new("phone-chat", _ => OpenChats("Reza")),
        new("phone-gift", _ => OpenDailyReward(taken: 3)),
        new("phone-gift-special", _ => OpenDailyReward(taken: 7)),
        new("phone-ride", _ => OpenMap("Cafe")),
        new("phone-ride-far", _ => OpenMap("Toko Furniture", "Area 3")),
        new("phone-ride-locked", _ => OpenMap("Tailor")),
        new("phone-first-ride", _ => ShowFirstTimeHint(hasVisitedRiver: false), Seconds: 3),
        new("first-sale", _ => ShowFirstTimeHint(hasVisitedRiver: true)),
        new("phone-villagers", _ => OpenPeople()),
        new("phone-villager", _ => OpenPeople("Reza")),
        new("phone-villager-demanding", _ => OpenPeople("Mama")),
    ];

    private void OpenChats(string? person = null)
    {
        startAt("Area 2", "08:30");
        ChatSystem chats = SystemLocator.ChatSystem;
        ChatGraph invitation = chats.Find(stage.Content.Get<QuestData>("Reza Hangout1"), ChatReason.Start)!;
        // The saved chat has to stop at a node that exists in the graph. Its first choice is
        // looked up and put in place of NODE, so the conversation waits at the question to the
        // player.
        int question = invitation.Nodes.OfType<ChoiceNode>().First().Id;
        chats.Load(Chats.Replace("NODE", $"{question}"));
        GameplayStartedEvent.Raise();
        // Clears the marks left by the loading and the start, so that just the two senders below
        // are marked as new.
        SystemLocator.NotificationState.ResetActors();
        foreach (int id in (int[])[6, 4])
        {
            // An id without an actor is skipped.
            if (SystemLocator.ActorSystem.TryGetActor(id, out IActor? sender)) SystemLocator.NotificationState.ChatActors.Add(sender);
        }
        Open<ChatPanel>(person);
    }

    private void OpenPeople(string? person = null)
    {
        startAt("Area 2", "08:30");
        foreach ((string name, int points) in s_relations)
        {
            IActor villager = SystemLocator.ActorSystem.FindActor(stage.Content.Get<ActorData>(name))!;
            ActorRelation relation = SystemLocator.RelationSystem.Records[villager];
            relation.HasMet = true;
            // Adds the missing part, whatever the relation was before: from 45, "Reza" would get
            // 200 to reach 245.
            relation.AddRelation(points - relation.Relation);
            if (name == "Angga") SystemLocator.NotificationState.NewActors.Add(villager);
            // The rest of the loop is for "Reza", who is also shown with one received item.
            if (name != "Reza") continue;

            // Takes the item from his own needs, at index 2, so the item marked as received is one
            // he asks for.
            ItemData receivedItem = relation.ItemNeeds.At(2).itemData!;
            relation.ItemNeeds.MarkReceived(ItemDatabase.CreateItem(receivedItem, ItemQuality.Biasa)!);
        }
        Open<PhoneUINpc>(person);
    }

    private void OpenDailyReward(int taken)
    {
        startAt("Area 2", "08:30");
        // With two dollar signs, single braces are plain JSON and double braces insert a value:
        // taken = 3 gives "taken":3.
        string saved = $$"""{"special":false,"taken":{{taken}},"lastDate":"2026-02-14"}""";
        // Loaded before the panel is pushed, so the panel opens with this state.
        SystemLocator.Get<DailyRewardSystem>()!.Load(saved);
        UISystem.Panels.Push<DailyRewardPanel>();
    }

    private void OpenMap(string place, params string[] open)
    {
        startAt("Rumah Ibu", "10:30");
        // Two streets are unlocked for every map page, and the caller can add more, as "Area 3"
        // for the furniture shop.
        foreach (string street in (string[])["Area 4", "Area 5", .. open])
        {
            SystemLocator.EnvironmentSystem.Unlock(stage.Content.Get<SceneData>(street));
        }
        // The scene's name is also the name of the button that Open clicks on the map.
        Open<MapView>(stage.Content.Get<SceneData>(place).name);
    }

    /// <summary>The square before or after the first visit to the river, with a hint that appears only once.</summary>
    private void ShowFirstTimeHint(bool hasVisitedRiver)
    {
        startAt("Area 2", "10:30");
        SystemLocator.EnvironmentSystem.Unlock(stage.Content.Get<SceneData>("Area 4"));
        foreach (CutsceneGraph cutscene in stage.Content.All<CutsceneGraph>())
        {
            // Before the visit, the river cutscene is the one left incomplete. After it, all
            // cutscenes are marked as complete.
            bool isAtRiver = cutscene.name == "Joran Mbah Karto";
            if (hasVisitedRiver || !isAtRiver) SystemLocator.CutsceneSystem.SetComplete(cutscene, Date.DayOne);
        }
        SystemLocator.NotificationState.ResetActors();
        SystemLocator.InventorySystem.AddItem(stage.Content.Get<ItemData>("Sepat"), ItemQuality.Biasa, 1);
        // Switched on after the cutscenes are marked, so the story starts from the finished state.
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        SystemLocator.UISystem.ReturnToHud();
    }

    /// <summary>Opens a panel of the phone, and clicks the button with this name, if one is given.</summary>
    private void Open<T>(string? button) where T : ContentView
    {
        UISystem.Panels.Push<T>();
        // The new panel gets its frames before the button is looked up by name. With null the
        // panel stays on its first view.
        stage.StepFrames();
        if (button is not null) ((UIButton)stage.Canvases.Find(button)!).Click();
    }
}
