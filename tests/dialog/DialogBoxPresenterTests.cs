/*
 * Drives a DialogBoxPresenter without a visible box: Next stands for a tap, and the test stage
 * lets time pass. The constructor subscribes to the presenter's events and keeps the latest text,
 * choices and time fraction. Closing and the callbacks of texts and questions write into one list,
 * so tests can assert their order. xUnit creates a new instance for each test, so nothing carries
 * over.
 */
using tovarine.util;

namespace dialog.tests;

public sealed class DialogBoxPresenterTests : IDisposable
{
    /// <summary>
    /// Public because a public test method takes it as its parameter.
    /// </summary>
    public enum MissingAnswer { TimeIsUp, NewQuestion, Hidden }

    private readonly TestStage _testStage = new();
    private readonly DialogBoxPresenter _presenter = new();
    /// <summary>
    /// Holds "closed" and the names of callbacks in the order they came. A missing entry is as
    /// telling as a present one.
    /// </summary>
    private readonly List<string> _events = [];
    private DialogChoiceSet _shownChoices = new();
    /// <summary>
    /// Starts at 1, so a 0 can only have come from the presenter.
    /// </summary>
    private float _timeLeftFraction = 1;
    private string _shownText = "";

    public DialogBoxPresenterTests()
    {
        _presenter.TextShown += text => _shownText = text;
        _presenter.ChoicesShown += (_, choices) => _shownChoices = choices;
        _presenter.ChoiceTimeProgress += fraction => _timeLeftFraction = fraction;
        _presenter.Closed += () => _events.Add("closed");
    }

    /// <summary>
    /// Runs after each test, so an error logged on the stage counts even if all assertions passed.
    /// </summary>
    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void First_tap_completes_the_page_and_the_second_turns_it()
    {
        // The blank line separates two pages. The leading "#nina-1#" is not part of the shown
        // text.
        _presenter.ShowText("#nina-1#Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", SpeakerInfo.Empty, () => _events.Add("done"));
        _testStage.Play(seconds: 0.2f);
        // The page has 17 characters, so it is still being typed and the next tap completes it
        // instead of turning it.
        Assert.InRange(_shownText.Length, 3, 7);

        _presenter.Next();
        Assert.Equal("Makan dulu, Nduk.", _shownText);

        _presenter.Next();
        _testStage.Play(seconds: 2);
        Assert.Equal("Galau itu lauk belakangan.", _shownText);
        // Turning a page neither closes the box nor calls back.
        Assert.Empty(_events);

        _presenter.Next();
        Assert.Equal(["closed", "done"], _events);
    }

    [Fact]
    public void Texts_with_callback_are_queued_and_others_dropped_while_one_is_shown()
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty, () => _events.Add("one"));
        _presenter.ShowText("Dua", SpeakerInfo.Empty, () => _events.Add("two"));
        _presenter.ShowText("Hm?", SpeakerInfo.Empty);
        // A blank text with a callback keeps its turn in the queue but opens no box, so "blank"
        // has no "closed" before it. "Hm?" has no callback and is dropped.
        _presenter.ShowText(" ", SpeakerInfo.Empty, () => _events.Add("blank"));
        while (_presenter.IsSpeaking) _presenter.Next();

        Assert.Equal(["closed", "one", "closed", "two", "blank"], _events);
    }

    [Fact]
    public void Hidden_text_does_not_call_back()
    {
        _presenter.ShowText("Halo, Warga!", SpeakerInfo.Empty, () => _events.Add("done"));
        _presenter.Hide();
        _presenter.Next();

        // Hiding closes the box but leaves out the callback, and a later tap does not make up for
        // it.
        Assert.Equal(["closed"], _events);
    }

    [Fact]
    public void Coroutine_waits_until_its_text_has_been_shown_and_read()
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty); // shown first
        WaitCondition textWait = _presenter.ShowTextAndWait("Halo!", SpeakerInfo.Empty);

        CompleteAndCloseText();
        // The first text is closed, but the awaited one has only just appeared, so the wait must
        // go on.
        Assert.True(textWait.KeepWaiting(0));

        CompleteAndCloseText();
        AssertGoesOn(textWait);
    }

    [Fact]
    public void Coroutine_with_an_empty_text_waits_for_the_text_before_it()
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty);
        WaitCondition textWait = _presenter.ShowTextAndWait("", SpeakerInfo.Empty);
        Assert.True(textWait.KeepWaiting(0));

        // Reading the one text before it is enough, as the empty text needs no taps of its own.
        CompleteAndCloseText();
        AssertGoesOn(textWait);
    }

    [Fact]
    public void Coroutine_goes_on_when_a_question_replaces_its_text()
    {
        WaitCondition textWait = _presenter.ShowTextAndWait("Halo!", SpeakerInfo.Empty);
        Ask();
        // A replaced text counts as read: the coroutine continues with its next step, whereas Hide
        // breaks it off.
        AssertGoesOn(textWait);
    }

    [Fact]
    public void Coroutine_ends_when_its_text_is_hidden()
    {
        WaitCondition textWait = _presenter.ShowTextAndWait("Halo!", SpeakerInfo.Empty);
        _presenter.Hide();
        AssertBreaksOff(textWait);
    }

    [Fact]
    public void Coroutine_waiting_for_an_answer_gets_its_index()
    {
        WaitTask<int?> answerWait = AskAndWait(timeLimit: 1);
        Assert.True(answerWait.KeepWaiting(0));

        // The answers were added without an action, yet OnPick must be set by now, as it is what
        // passes the index to the wait.
        _shownChoices.Choices[1].OnPick!();
        AssertGoesOn(answerWait);
        Assert.Equal(1, answerWait.Result);
    }

    [Theory]
    [InlineData(MissingAnswer.TimeIsUp)]
    [InlineData(MissingAnswer.NewQuestion)]
    [InlineData(MissingAnswer.Hidden)]
    public void Coroutine_waiting_for_an_answer_gets_null_if_there_is_none(MissingAnswer reason)
    {
        WaitTask<int?> answerWait = AskAndWait(timeLimit: 1);

        // 1.1 seconds exceed the limit of 1 second.
        if (reason == MissingAnswer.TimeIsUp) _testStage.Play(seconds: 1.1f);
        if (reason == MissingAnswer.NewQuestion) Ask();
        if (reason == MissingAnswer.Hidden) _presenter.Hide();

        // Unlike a hidden text, a hidden question does not break off the coroutine. It goes on and
        // has to handle null.
        AssertGoesOn(answerWait);
        Assert.Null(answerWait.Result);
    }

    [Fact]
    public void Tags_in_a_question_are_filled_in_by_the_processor_of_the_text_before_it()
    {
        _presenter.ShowText("Halo!", SpeakerInfo.Empty, processor: new AppleTagProcessor());
        Ask();

        Assert.Equal("Mau Apel?", _shownChoices.Question);
        // The processor returns unknown tags as they are, so "[maaf]" stays.
        Assert.Equal(["Apel? Mau!", "[maaf]"], _shownChoices.Choices.Select(static answer => answer.Text));
    }

    [Fact]
    public void Tap_does_not_close_a_question()
    {
        Ask();
        _presenter.Next();
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Late_answer_to_an_earlier_question_is_ignored()
    {
        Ask();
        // Ask replaces _shownChoices, so the first question is kept here to be answered late.
        DialogChoiceSet firstQuestion = _shownChoices;
        firstQuestion.Choices[1].OnPick!();
        Ask();

        firstQuestion.Choices[0].OnPick!();
        _testStage.Play(seconds: 60);

        // "no" comes from the first question's valid answer. The late pick would have added "yes",
        // and a time limit would have added "silence" within the 60 seconds.
        Assert.Equal(["closed", "no"], _events);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Question_times_out_and_then_accepts_no_answer()
    {
        Ask(timeLimit: 2);
        _testStage.Play(seconds: 1);
        // Half of the 2 seconds have passed, so about 0.5 is left. The range allows for frames
        // that do not add up exactly.
        Assert.InRange(_timeLeftFraction, 0.48f, 0.52f);

        _testStage.Play(seconds: 1.1f);
        // 2.1 seconds have passed in all. A pick that still counted would add "yes" to the events.
        _shownChoices.Choices[0].OnPick!();
        Assert.Equal(0, _timeLeftFraction);
        Assert.False(_presenter.IsSpeaking);
        Assert.Equal(["closed", "silence"], _events);
    }

    [Fact]
    public void Question_replaced_by_another_does_not_time_out()
    {
        Ask(timeLimit: 1);
        Ask();
        _testStage.Play(seconds: 2);

        // No "closed" either: the second question takes over the open box.
        Assert.Empty(_events);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Hidden_question_does_not_time_out()
    {
        Ask(timeLimit: 1);
        _presenter.Hide();
        _testStage.Play(seconds: 2);

        Assert.Equal(["closed"], _events);
    }

    [Fact]
    public void Text_replaced_by_a_question_calls_back_and_is_typed_no_further()
    {
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty, () => _events.Add("done"));
        _testStage.Play(seconds: 0.1f);
        Ask();
        // Cleared so that any further typing of the old text would show up here during the next 2
        // seconds.
        _shownText = "";
        _testStage.Play(seconds: 2);

        Assert.Equal(["done"], _events);
        Assert.Equal("", _shownText);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Shown_text_allocates_no_memory()
    {
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty);
        // Lets the typing finish first, so that only the frames of a fully shown text are
        // measured.
        _testStage.Play(seconds: 2);
        AssertNoAllocation();
    }

    [Fact]
    public void Countdown_for_an_answer_allocates_no_memory()
    {
        // The long limit keeps the countdown running while the frames are measured.
        Ask(timeLimit: 60);
        _testStage.Play(seconds: 1);
        AssertNoAllocation();
    }

    private void AssertNoAllocation()
    {
        long bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < 60; frame++) _testStage.Step();
        // The counter is read before Assert.Equal runs, so the assertion's own memory does not
        // count. It covers this thread only, and a single allocated object in the 60 frames fails
        // the test.
        Assert.Equal(bytesBefore, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>
    /// Expects a one-page text that is still being typed: the first tap completes it, the second
    /// closes it. With a fully typed text, the second tap would already hit the next one.
    /// </summary>
    private void CompleteAndCloseText()
    {
        _presenter.Next();
        _presenter.Next();
    }

    private static void AssertGoesOn(WaitCondition wait)
    {
        Assert.False(wait.KeepWaiting(0));
        Assert.False(wait.IsYieldBreak);
    }

    private static void AssertBreaksOff(WaitCondition wait)
    {
        // A finished wait returns false here as well. Only IsYieldBreak tells whether the
        // coroutine continues or ends.
        Assert.False(wait.KeepWaiting(0));
        Assert.True(wait.IsYieldBreak);
    }

    /// <summary>Asks a question as a coroutine does, which waits for the answer.</summary>
    private WaitTask<int?> AskAndWait(float timeLimit)
    {
        var question = new DialogChoiceSet { TimeLimit = timeLimit };
        foreach (string answerText in (string[])["Ya", "Nggak"]) question.AddChoice(answerText);
        return _presenter.Ask(SpeakerInfo.Empty, question);
    }

    /// <summary>Asks a question that records its answer in <see cref="_events"/>. By default it has no time limit.</summary>
    private void Ask(float timeLimit = 0)
    {
        var choices = new DialogChoiceSet
        {
            Question = "#nina-1#Mau [itemquest]?",
            TimeLimit = timeLimit,
            OnTimeOut = () => _events.Add("silence"),
        };
        // The tags let a test see whether a text processor was applied to the question and to its
        // answers.
        choices.AddChoice("[itemquest]? Mau!", () => _events.Add("yes"));
        choices.AddChoice("[maaf]", () => _events.Add("no"));
        _presenter.ShowChoices(SpeakerInfo.Empty, choices);
    }
}
