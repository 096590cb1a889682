using actor;
using core;
using dialog;
using environment;
using journeys;
using quest;
using time;

namespace chat.tests;

/// <summary>Messages of the real game: Angga asks for a torch, and Ibu for an omelette.</summary>
public sealed class ChatSystemTests : IDisposable
{
    private const string TorchQuest = "Senter untuk Angga", SpinachQuest = "Kangkung untuk Angga", OmeletteQuest = "Telur Pertama";
    private const int FirstAnswer = 0, Refusal = 2;

    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly List<string> _raisedMarks = [];

    public void Dispose() => _driver.Dispose();

    private static ChatSystem Chats => SystemLocator.ChatSystem;

    [Theory]
    [InlineData(TorchQuest, null, "")]
    [InlineData(TorchQuest, FirstAnswer, "START")]
    [InlineData(TorchQuest, Refusal, "FAIL")]
    [InlineData(OmeletteQuest, null, "START")] // starts without an answer
    [InlineData(OmeletteQuest, FirstAnswer, "START")]
    public void Answer_to_a_message_accepts_or_declines_its_quest(string quest, int? answer, string expectedMark)
    {
        ChatConversation conversation = WaitForQuestion(quest);

        Action? pick = answer is { } index ? conversation.Answers!.Choices[index].OnPick : null;
        for (int taps = 0; taps < 2; taps++) pick?.Invoke(); // a second tap is ignored
        _driver.Wait(seconds: 2);

        Assert.Equal(expectedMark == "" ? [] : [$"{quest}: QUEST_{expectedMark}"], _raisedMarks);
        Assert.Equal(answer is null, conversation.Answers is not null);
        Assert.Equal(answer is null ? 0 : 1, conversation.Lines.Count(static line => line.isPlayer));
    }

    [Fact]
    public void Unanswered_request_is_declined_by_the_next_message_after_a_whole_day()
    {
        ChatConversation conversation = WaitForQuestion(TorchQuest);
        Register(SpinachQuest);
        _driver.Wait(seconds: 5);
        Assert.Empty(_raisedMarks);

        BeginDay();
        _driver.Wait(seconds: 5);
        Assert.Empty(_raisedMarks); // the player has a whole day to answer

        BeginDay();
        _driver.WaitUntil(() => conversation.Answers is not null);

        Assert.Equal([$"{TorchQuest}: QUEST_FAIL"], _raisedMarks);
        Assert.StartsWith("Perihal: damai", conversation.Lines[^1].text);
    }

    [Fact]
    public void Message_waits_for_the_end_of_a_dialogue_but_not_for_other_screens()
    {
        SystemLocator.DialogSystem.Presenter.ShowText("Makan dulu!", SpeakerInfo.Empty);
        Register(TorchQuest);
        _driver.Wait(seconds: 5);
        ChatConversation conversation = Chats.Conversations.Values.Single();
        Assert.Empty(conversation.Lines);

        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) SystemLocator.DialogSystem.Presenter.Next();
        _driver.Tap("phone").Wait(seconds: 4);
        Assert.Equal(2, conversation.Lines.Count);
    }

    [Fact]
    public void Villager_in_the_same_place_writes_only_after_the_player_has_left()
    {
        GameDriver.Villager("Angga").SetLocation(GLOBAL.Player.Position, FaceDirection.Left, GLOBAL.CurrentScene);
        Register(TorchQuest);
        _driver.Wait(seconds: 5);
        ChatConversation conversation = Chats.Conversations.Values.Single();
        Assert.Empty(conversation.Lines);

        _driver.GoTo("Area 1").Wait(seconds: 5);
        Assert.Equal(2, conversation.Lines.Count);
    }

    private static void BeginDay()
    {
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        GameEvents.RaiseDayStarted();
    }

    /// <summary>Sends the message of a quest, and waits until it offers answers.</summary>
    private ChatConversation WaitForQuestion(string quest)
    {
        Register(quest);
        _driver.WaitUntil(() => Chats.Conversations.Values.First().Answers is not null);
        return Chats.Conversations.Values.First();
    }

    private void Register(string name)
    {
        QuestData quest = _driver.Stage.Content.Get<QuestData>(name);
        Chats.RegisterChat(Chats.Find(quest, ChatReason.Start)!, onMark: mark => _raisedMarks.Add($"{name}: {mark}"));
    }
}
