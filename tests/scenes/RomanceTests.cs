using EventHandler = pawn.EventHandler;
using actor;
using chat;
using core;
using cutscene;
using dialog.tests;
using economy;
using environment;
using flows;
using journeys;
using outfit;
using quest;
using relation;
using rules;
using time;

namespace scenes;

/// <summary>The usual course of a romance, from the first date to the wedding.</summary>
public sealed class LoveTests : IDisposable
{
    private readonly ContentCopy _content = new();
    private readonly List<string> _steps = [];
    private Play? _play;

    public void Dispose()
    {
        _play?.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Romance_leads_step_by_step_to_the_wedding(string name)
    {
        Play play = Begin(($"{name} Wedding", $"~ now in Area 4\n> choose wedding dress\n> marry {name}"));
        WorldNpcActor man = Play.Villager(name);
        PintuKebunIbu.Run($"UNLOCK {man.Data.id}");
        PintuKebunIbu.Run($"RELACTOR {man.Data.id} 1500");
        OwnHouse.MoveIn();
        CostumeSystem wardrobe = SystemLocator.CostumeSystem;
        wardrobe.SetSlot(CostumeType.Outer, play.Stage.Content.Get<CostumeData>("Kardigan Rajut"));
        CostumeData[] clothes = [.. wardrobe.Loadout.Equipped];

        for (int weeks = 0; GLOBAL.Husband is null; weeks++)
        {
            Assert.True(weeks < 6, $"The romance does not continue after {string.Join(", ", _steps)}");
            do StartNextDay(play, man);
            while (Date.Now.GetWeekday() != Weekday.Sun);
            MeetOnSunday(play, man);
        }

        // After the wedding, both are at home for breakfast.
        Assert.Equal((man.Data, GLOBAL.HomeScene, GLOBAL.HomeScene), (GLOBAL.Husband, GLOBAL.CurrentScene, man.Scene));
        Assert.Equal(clothes, wardrobe.Loadout.Equipped); // the wedding dress is taken off
        Assert.Contains("Kebaya Melati", wardrobe.OwnedOutfits.Select(static outfit => outfit.name));
        Assert.Equal(["Hangout1", "Crush", "Hangout2", "Jadian", "Conflict1", "Dating", "Proposal", "Wedding"], _steps);
    }

    [Theory]
    [InlineData("choose", "Reza")]
    [InlineData("refuse", "Indra")]
    public void Answer_at_the_last_try_decides_whom_the_player_character_marries(string answer, string husband)
    {
        Play play = Begin(
            ("Reza LasTry", $"> {answer} Reza"), ("Reza Wedding LasTry", "> marry Reza"), ("Indra Wedding LasTry", "> marry Indra"));
        BachelorRelation indra = Find("Indra"), reza = Find("Reza");
        foreach (TimelineEvent step in indra.Timeline.entries.Select(static entry => entry.data))
        {
            if (step is RegisterCutscene { cutscene: var scene }) SystemLocator.CutsceneSystem.SetComplete(scene, Date.DayOne);
            if (step is RegisterQuest { quest: var quest }) SystemLocator.QuestSystem.SetComplete(quest);
        }
        OwnHouse.MoveIn();
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = indra.Data.id;
        PintuKebunIbu.Run("ADDINDRA 1200");
        PintuKebunIbu.Run("ADDREZA 445");

        for (int weeks = 0; weeks < 4; weeks++)
        {
            do StartNextDay(play, Play.Villager("Reza"));
            while (Date.Now.GetWeekday() != Weekday.Sun);
            MeetOnSunday(play, Play.Villager("Reza"));
        }

        (BachelorRelation chosen, BachelorRelation other) = husband == "Reza" ? (reza, indra) : (indra, reza);
        Assert.Equal((chosen.Data, true), (GLOBAL.Husband, other.IsRejected));
        Assert.Equal((chosen.Data.id, other.Data.id),
            (GLOBAL.AppBlackboard["Pacar"]!.Encounter, GLOBAL.AppBlackboard["Yang Lain"]!.Encounter));
    }

    [Fact]
    public void Bachelor_with_two_dates_at_one_place_appears_only_once()
    {
        Play play = BeginSunday("Azril", "Azril Hangout1", "Azril LasTry");
        MeetOnSunday(play, Play.Villager("Azril"));

        Assert.Equal(["Hangout1"], _steps);
    }

    [Fact]
    public void Direction_guide_leads_to_a_date_until_the_bachelor_is_in_view()
    {
        Play play = BeginSunday("Reza", "Reza Hangout1").At("12:00").GoTo("Area 1").GoTo("Area 2");
        SceneObject he = play.Stage.Persistent.Roots.Single(static body => body is { Name: "Reza", IsActive: true });
        Assert.False(play.Sees(he.Foot));
        while (DirectionGuidePool.Goal is not null) play.WalkTowards(he.Foot);

        Assert.True(play.Wait(seconds: 1).Sees(he.Foot));
    }

    [Fact]
    public void Bachelor_waiting_for_a_date_does_not_doze_off()
    {
        Play play = BeginSunday("Azril", "Azril Hangout1").At("12:00").RideTo("Warteg");
        SceneObject azril = play.Stage.Persistent.Roots.Single(static body => body is { Name: "Azril", IsActive: true });
        PersonFigure figure = azril.Get<PersonFigure>()!;

        var done = new HashSet<string?>();
        for (int seconds = 0; seconds < 300; seconds++)
        {
            play.Wait(seconds: 1);
            done.Add(figure.Clip);
        }
        Assert.True(done.Count > 2);
        Assert.DoesNotContain("dozeOff", done);
    }

    [Fact]
    public void Bachelor_rejected_by_message_still_replies()
    {
        _content.Change("chats/Reza.chat", "  | Not this Sunday.\n", "  | Not this Sunday.\n  > refuse\n");
        Play play = Begin();
        QuestData date = play.Stage.Content.Get<QuestData>("Reza Hangout2");
        date.Start();
        ChatConversation letters = SystemLocator.ChatSystem.Conversations.Values.Single();
        play.WaitUntil(() => letters.Answers is not null);
        letters.Answers!.Choices[^1].OnPick!();
        play.Wait(seconds: 3);

        Assert.True(SystemLocator.QuestSystem.IsCompleted(date));
        Assert.StartsWith("Oke. Bebeknya", letters.Lines[^1].text);
    }

    private static BachelorRelation Find(string name) => SystemLocator.RelationSystem.Bachelors.Single(man => man.Data.name == name);

    /// <summary>Begins a game in which all automatic cutscenes are completed, and the romance has these cutscenes.</summary>
    private Play Begin(params (string Name, string Script)[] scenes)
    {
        // Other tests cover the dialogues. Here each cutscene ends at once.
        string folder = Path.Combine(_content.Folder, "cutscenes");
        foreach (string man in (string[])["Indra", "Angga", "Azril", "Reza"])
        {
            foreach (string scene in Directory.GetFiles(folder, $"{man} *.scene")) File.Delete(scene);
        }
        foreach ((string name, string script) in scenes)
        {
            File.WriteAllText(Path.Combine(folder, $"{name}.scene"), $"when called\n\n{script}\n");
        }
        _play = new Play(seed: 5, _content.Folder).BeginGame().TellStory();
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        return _play;
    }

    /// <summary>Begins a game on the first Sunday after these dates were arranged.</summary>
    private Play BeginSunday(string name, params string[] dates)
    {
        Play play = Begin();
        WorldNpcActor man = Play.Villager(name);
        PintuKebunIbu.Run($"UNLOCK {man.Data.id}");
        foreach (string date in dates) play.Stage.Content.Get<QuestData>(date).Start();
        do StartNextDay(play, man);
        while (Date.Now.GetWeekday() != Weekday.Sun);
        return play;
    }

    /// <summary>Sleeps until the next morning, and gives the first answer to a new message from this bachelor.</summary>
    private void StartNextDay(Play play, WorldNpcActor man)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) play.RideTo(GLOBAL.HomeScene);
        PintuKebunIbu.Run("NEXTDAY");
        play.Wait(seconds: 3).WaitUntil(() => play.Has("phone") || play.Has("ok"));
        if (play.Has("ok")) play.Tap("ok");
        RecordSteps(man);
        play.Wait(seconds: 6);
        if (SystemLocator.ChatSystem.Conversations.GetValueOrDefault(man)?.Answers is { } answers) answers.Choices[0].OnPick!();
        play.Wait(seconds: 3);
    }

    private void MeetOnSunday(Play play, WorldNpcActor man)
    {
        if (SystemLocator.QuestSystem.ActiveQuests.FirstOrDefault(quest => quest.Holder == man)?.Data is not AppointmentQuest date) return;

        play.At("12:00").RideTo(date.scene);
        play.Stage.Persistent.Roots.Single(body => body.Name == man.Data.name && body.IsActive).Get<EventHandler>()!.Click();
        play.Stand().Hear();
        play.WaitUntil(() => SystemLocator.CutsceneSystem.IsComplete(date.cutsceneToPlay) && !GLOBAL.App.IsInFlow);
        RecordSteps(man);
    }

    private void RecordSteps(WorldNpcActor man)
    {
        foreach (BachelorEvent step in Enum.GetValues<BachelorEvent>())
        {
            bool isNew = GLOBAL.BachelorEventBinding.WasCompletedWith((BachelorData)man.Data, step) && !_steps.Contains($"{step}");
            if (isNew && step != BachelorEvent.FirstMeet) _steps.Add($"{step}");
        }
        BachelorRelation relation = Find(man.Data.name);
        Assert.True(GLOBAL.Husband is not null || relation.Timeline.GetStatus(relation, out _) != "", "There is no status hint.");
    }
}
