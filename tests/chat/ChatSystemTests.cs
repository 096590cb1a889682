using actor;
using core;
using dialog;
using environment;
using journeys;
using quest;
using time;

namespace chat.tests;

/// <summary>In the real game Angga asks for a torch, and Ibu for an omelette.</summary>
public sealed class ChatSystemTests : IDisposable
{
    private const string Torch = "Senter untuk Angga", Spinach = "Kangkung untuk Angga", Omelette = "Telur Pertama";
    private const int FirstAnswer = 0, Refusal = 2;

    private readonly Play _play = new Play().BeginGame();
    private readonly List<string> _marks = [];

    public void Dispose() => _play.Dispose();

    private static ChatSystem Chats => SystemLocator.ChatSystem;

    [Theory]
    [InlineData(Torch, null, "")]
    [InlineData(Torch, FirstAnswer, "START")]
    [InlineData(Torch, Refusal, "FAIL")]
    [InlineData(Omelette, null, "START")] // nobody gets round it by not looking
    [InlineData(Omelette, FirstAnswer, "START")]
    public void Her_answer_says_whether_she_will_do_it(string quest, int? answer, string mark)
    {
        ChatConversation conversation = Ask(quest);

        Action? pick = answer is { } given ? conversation.Answers!.Choices[given].OnPick : null;
        for (int taps = 0; taps < 2; taps++) pick?.Invoke(); // in haste
        _play.Wait(seconds: 2);

        Assert.Equal(mark == "" ? [] : [$"{quest}: QUEST_{mark}"], _marks);
        Assert.Equal(answer is null, conversation.Answers is not null);
        Assert.Equal(answer is null ? 0 : 1, conversation.Lines.Count(static line => line.isPlayer));
    }

    [Fact]
    public void He_takes_her_silence_for_an_answer_when_he_has_something_else_to_say_on_another_day()
    {
        ChatConversation conversation = Ask(Torch);
        Register(Spinach);
        _play.Wait(seconds: 5);
        Assert.Empty(_marks);

        BeginDay();
        _play.Wait(seconds: 5);
        Assert.Empty(_marks); // she may think about it for a whole day

        BeginDay();
        _play.WaitUntil(() => conversation.Answers is not null);

        Assert.Equal([$"{Torch}: QUEST_FAIL"], _marks);
        Assert.StartsWith("Perihal: damai", conversation.Lines[^1].text);
    }

    [Fact]
    public void He_waits_until_she_has_talked_with_somebody_and_goes_on_whatever_else_she_does()
    {
        SystemLocator.DialogSystem.Presenter.ShowText("Makan dulu!", SpeakerInfo.Empty);
        Register(Torch);
        _play.Wait(seconds: 5);
        ChatConversation conversation = Chats.Conversations.Values.Single();
        Assert.Empty(conversation.Lines);

        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) SystemLocator.DialogSystem.Presenter.Next();
        _play.Tap("phone").Wait(seconds: 4);
        Assert.Equal(2, conversation.Lines.Count);
    }

    [Fact]
    public void Whoever_is_where_she_is_writes_when_she_has_gone()
    {
        Play.Villager("Angga").SetLocation(GLOBAL.Player.Position, FaceDirection.Left, GLOBAL.CurrentScene);
        Register(Torch);
        _play.Wait(seconds: 5);
        ChatConversation conversation = Chats.Conversations.Values.Single();
        Assert.Empty(conversation.Lines);

        _play.GoTo("Area 1").Wait(seconds: 5);
        Assert.Equal(2, conversation.Lines.Count);
    }

    private static void BeginDay()
    {
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        GameEvents.RaiseDayStarted();
    }

    /// <summary>Lets somebody write, up to his first question.</summary>
    private ChatConversation Ask(string quest)
    {
        Register(quest);
        _play.WaitUntil(() => Chats.Conversations.Values.First().Answers is not null);
        return Chats.Conversations.Values.First();
    }

    private void Register(string name)
    {
        QuestData quest = _play.Stage.Content.Get<QuestData>(name);
        Chats.RegisterChat(Chats.Find(quest, "start")!, onMark: mark => _marks.Add($"{name}: {mark}"));
    }
}
