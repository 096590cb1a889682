/*
 * Lets characters send quest messages to the player's phone in a running game and checks when they
 * arrive, what an answer does and when a request expires. Register hands a quest's start message
 * to the chat system and records the marks it raises, such as the start or failure of the quest.
 * WaitForQuestion also waits until answers are offered. Time passes only through the driver, so an
 * empty list after a wait shows that nothing has happened yet.
 */
using actor;
using core;
using dialog;
using environment;
using quest;
using time;

namespace chat.tests;

/// <summary>Messages of the real game: Angga asks for a torch and for water spinach, and Ibu for an omelette.</summary>
public sealed class ChatSystemTests : IDisposable
{
    private const string TorchQuest = "Senter untuk Angga", SpinachQuest = "Kangkung untuk Angga", OmeletteQuest = "Telur Pertama";

    // Indices of the answers.
    private const int FirstAnswer = 0, Refusal = 2;

    // More than Angga needs to write both lines of a request.
    private const float SecondsToWrite = 5;

    private readonly GameDriver _driver = new GameDriver().BeginGame();
    /// <summary>
    /// Entries have the form "quest: mark", so marks of two quests in one test can be told apart.
    /// </summary>
    private readonly List<string> _raisedMarks = [];

    private static ChatSystem Chats => SystemLocator.ChatSystem;

    public void Dispose() => _driver.Dispose();

    [Theory]
    [InlineData(FirstAnswer, DialogMark.QUEST_START)]
    [InlineData(Refusal, DialogMark.QUEST_FAIL)]
    public void Answer_to_a_request_accepts_or_declines_it(int answer, DialogMark expected)
    {
        ChatConversation conversation = WaitForQuestion(TorchQuest);
        // This calls the action of the answer directly, without a tap on the screen. The mark
        // follows during the wait.
        conversation.Answers!.Choices[answer].OnPick!();
        _driver.Wait(seconds: 2);
        Assert.Equal([$"{TorchQuest}: {expected}"], _raisedMarks);
    }

    [Fact]
    public void Request_waits_for_an_answer()
    {
        ChatConversation conversation = WaitForQuestion(TorchQuest);
        _driver.Wait(seconds: 2);
        Assert.Empty(_raisedMarks);
        Assert.NotNull(conversation.Answers);
    }

    [Fact]
    public void Quest_that_cannot_be_refused_starts_without_an_answer()
    {
        ChatConversation conversation = WaitForQuestion(OmeletteQuest);
        _driver.Wait(seconds: 2);
        Assert.Equal([$"{OmeletteQuest}: {DialogMark.QUEST_START}"], _raisedMarks);
        // The quest has started, yet the answers are still on offer, so the player can reply
        // afterwards.
        Assert.NotNull(conversation.Answers);
    }

    [Fact]
    public void Answer_does_not_start_a_quest_again_that_cannot_be_refused()
    {
        ChatConversation conversation = WaitForQuestion(OmeletteQuest);
        _driver.Wait(seconds: 2);
        conversation.Answers!.Choices[FirstAnswer].OnPick!();
        _driver.Wait(seconds: 2);
        // The list still has the single mark from before the answer.
        Assert.Equal([$"{OmeletteQuest}: {DialogMark.QUEST_START}"], _raisedMarks);
    }

    [Fact]
    public void Second_tap_on_an_answer_is_ignored()
    {
        ChatConversation conversation = WaitForQuestion(TorchQuest);
        // The action is kept in a variable because the answers are gone after the first pick and
        // could not be looked up again.
        Action pick = conversation.Answers!.Choices[FirstAnswer].OnPick!;
        pick();
        pick();
        _driver.Wait(seconds: 2);
        Assert.Null(conversation.Answers);
        Assert.Single(conversation.Lines, static line => line.isPlayer);
    }

    [Fact]
    public void Unanswered_request_is_declined_by_the_next_message_after_a_whole_day()
    {
        ChatConversation conversation = WaitForQuestion(TorchQuest);
        // The second message comes from the same person and has to wait while the first question
        // is open.
        Register(SpinachQuest);
        _driver.Wait(SecondsToWrite);
        Assert.Empty(_raisedMarks);

        BeginDay();
        _driver.Wait(SecondsToWrite);
        Assert.Empty(_raisedMarks); // the player has a whole day to answer

        // The second morning ends the time to answer. The torch request fails, and only then does
        // the waiting message appear.
        BeginDay();
        _driver.WaitUntil(() => conversation.Answers is not null);

        Assert.Equal([$"{TorchQuest}: {DialogMark.QUEST_FAIL}"], _raisedMarks);
        Assert.StartsWith("Perihal: damai", conversation.Lines[^1].text); // "Re: peace deal", which asks for water spinach
    }

    [Fact]
    public void Message_waits_for_the_end_of_a_dialogue()
    {
        SystemLocator.DialogSystem.Presenter.ShowText("Makan dulu!", SpeakerInfo.Empty);
        Register(TorchQuest);
        _driver.Wait(SecondsToWrite);
        // The conversation exists as soon as the message is registered, but has no lines until it
        // is written.
        ChatConversation conversation = Chats.Conversations.Values.Single();
        Assert.Empty(conversation.Lines);

        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) SystemLocator.DialogSystem.Presenter.Next();
        _driver.Wait(SecondsToWrite);
        // The request has two lines, so both have arrived.
        Assert.Equal(2, conversation.Lines.Count);
    }

    [Fact]
    public void Message_arrives_while_the_phone_is_open()
    {
        _driver.Tap("phone");
        Register(TorchQuest);
        _driver.Wait(SecondsToWrite);
        // Unlike a dialogue, an open phone doesn't hold the message back.
        Assert.Equal(2, Chats.Conversations.Values.Single().Lines.Count);
    }

    [Fact]
    public void Bachelor_in_the_same_place_writes_only_after_the_player_has_left()
    {
        // Angga is put right beside the player, which holds back his message until the player goes
        // to another place.
        GameDriver.Villager("Angga").SetLocation(GLOBAL.Player.Position, FaceDirection.Left, GLOBAL.CurrentScene);
        Register(TorchQuest);
        _driver.Wait(SecondsToWrite);
        ChatConversation conversation = Chats.Conversations.Values.Single();
        Assert.Empty(conversation.Lines);

        _driver.GoTo("Area 1").Wait(SecondsToWrite);
        Assert.Equal(2, conversation.Lines.Count);
    }

    private static void BeginDay()
    {
        // The clock is set first, so that whoever handles the start of the day already sees the
        // new date.
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        GameEvents.RaiseDayStarted();
    }

    /// <summary>Sends the message of a quest, and waits until it offers answers.</summary>
    private ChatConversation WaitForQuestion(string quest)
    {
        Register(quest);
        _driver.WaitUntil(() => Chats.Conversations.Values.First().Answers is not null);
        // The first conversation is the right one, since the messages sent in a test come from a
        // single person.
        return Chats.Conversations.Values.First();
    }

    private void Register(string name)
    {
        QuestData quest = _driver.Stage.Content.Get<QuestData>(name);
        // Find must return a message here, so use only quests that have one for their start.
        Chats.RegisterChat(Chats.Find(quest, ChatReason.Start)!, onMark: mark => _raisedMarks.Add($"{name}: {mark}"));
    }
}
