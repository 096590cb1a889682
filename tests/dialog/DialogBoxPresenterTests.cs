using engine.tests;
using tovarine.util;

namespace dialog.tests;

public sealed class DialogBoxPresenterTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly DialogBoxPresenter _presenter = new();
    private readonly List<string> _events = [];
    private DialogChoiceSet _shownChoices = new();
    private float _timeLeftFraction = 1;
    private string _shownText = "";

    public DialogBoxPresenterTests()
    {
        _presenter.TextShown += text => _shownText = text;
        _presenter.ChoicesShown += (_, choices) => _shownChoices = choices;
        _presenter.ChoiceTimeProgress += fraction => _timeLeftFraction = fraction;
        _presenter.Closed += () => _events.Add("closed");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void First_tap_completes_the_page_and_the_second_turns_it()
    {
        _presenter.ShowText("#nina-1#Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", SpeakerInfo.Empty, () => _events.Add("done"));
        _testStage.Play(seconds: 0.2f);
        Assert.InRange(_shownText.Length, 3, 7);

        _presenter.Next();
        Assert.Equal("Makan dulu, Nduk.", _shownText);

        _presenter.Next();
        _testStage.Play(seconds: 2);
        Assert.Equal("Galau itu lauk belakangan.", _shownText);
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
        _presenter.ShowText(" ", SpeakerInfo.Empty, () => _events.Add("never"));
        for (int taps = 0; taps < 8; taps++) _presenter.Next();

        Assert.Equal(["closed", "one", "closed", "two", "never"], _events);
    }

    [Fact]
    public void Hidden_text_does_not_call_back()
    {
        _presenter.ShowText("Halo, Warga!", SpeakerInfo.Empty, () => _events.Add("done"));
        _presenter.Hide();
        _presenter.Next();

        Assert.Equal(["closed"], _events);
    }

    [Theory]
    [InlineData("Halo!", "read", false)]
    [InlineData("", "", false)]    // an empty text
    [InlineData("Halo!", "asked", false)]
    [InlineData("Halo!", "cut short", true)]
    public void Coroutine_waiting_for_a_text_goes_on_when_it_is_read_replaced_or_hidden(string text, string end, bool isInterrupted)
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty); // shown first
        WaitCondition textWait = _presenter.ShowTextAndWait(text, SpeakerInfo.Empty);
        Assert.True(textWait.KeepWaiting(0));
        for (int taps = 0; taps < 2; taps++) _presenter.Next();
        Assert.Equal(text != "", textWait.KeepWaiting(0));

        if (end == "read") _presenter.Next();
        if (end == "read") _presenter.Next();
        if (end == "asked") Ask(seconds: 0);
        if (end == "cut short") _presenter.Hide();
        Assert.Equal((false, isInterrupted), (textWait.KeepWaiting(0), textWait.IsYieldBreak));
    }

    [Theory]
    [InlineData("answered", 1)]
    [InlineData("silent", null)]
    [InlineData("asked something else", null)]
    [InlineData("cut short", null)]
    public void Coroutine_waiting_for_an_answer_gets_null_if_there_is_none(string end, int? answer)
    {
        var question = new DialogChoiceSet { TimeLimit = 1 };
        foreach (string answerText in (string[])["Ya", "Nggak"]) question.AddChoice(answerText);
        WaitTask<int?> answerWait = _presenter.Ask(SpeakerInfo.Empty, question);
        Assert.True(answerWait.KeepWaiting(0));

        if (end == "answered") _shownChoices.Choices[1].OnPick!();
        if (end == "silent") _testStage.Play(seconds: 1.1f);
        if (end == "asked something else") Ask(seconds: 0);
        if (end == "cut short") _presenter.Hide();
        Assert.Equal((false, answer), (answerWait.KeepWaiting(0), answerWait.Result));
    }

    [Fact]
    public void Late_answer_to_an_earlier_question_is_ignored()
    {
        _presenter.ShowText("Halo!", SpeakerInfo.Empty, processor: new AppleTagProcessor());
        Ask(seconds: 0);
        _presenter.Next();
        Assert.True(_presenter.IsSpeaking);
        Assert.Equal(["Mau Apel?", "Apel? Mau!", "[maaf]"],
            [_shownChoices.Question, .. _shownChoices.Choices.Select(static answer => answer.Text)]);

        DialogChoiceSet first = _shownChoices;
        first.Choices[1].OnPick!();
        Ask(seconds: 0);
        first.Choices[0].OnPick!();
        _testStage.Play(seconds: 60);

        Assert.Equal(["closed", "no"], _events);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Question_times_out_and_then_accepts_no_answer()
    {
        Ask(seconds: 2);
        _testStage.Play(seconds: 1);
        Assert.InRange(_timeLeftFraction, 0.48f, 0.52f);

        _testStage.Play(seconds: 1.1f);
        _shownChoices.Choices[0].OnPick!();
        Assert.Equal((0, false), (_timeLeftFraction, _presenter.IsSpeaking));
        Assert.Equal(["closed", "silence"], _events);
    }

    [Fact]
    public void Hidden_question_and_interrupted_text_have_no_late_effects()
    {
        Ask(seconds: 1);
        _presenter.Hide();
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty, () => _events.Add("done"));
        _testStage.Play(seconds: 0.1f);
        Ask(seconds: 0);
        _shownText = "";
        _testStage.Play(seconds: 2);

        Assert.Equal(["closed", "done"], _events); // an interrupted text calls back, too
        Assert.Equal("", _shownText);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Typing_text_and_counting_down_allocate_no_memory()
    {
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty);
        _testStage.Play(seconds: 2);
        AssertNoAllocation();

        Ask(seconds: 60);
        _testStage.Play(seconds: 1);
        AssertNoAllocation();

        void AssertNoAllocation()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 60; i++) _testStage.Step();
            Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        }
    }

    private void Ask(float seconds)
    {
        var choices = new DialogChoiceSet
        {
            Question = "#nina-1#Mau [itemquest]?",
            TimeLimit = seconds,
            OnTimeOut = () => _events.Add("silence"),
        };
        choices.AddChoice("[itemquest]? Mau!", () => _events.Add("yes"));
        choices.AddChoice("[maaf]", () => _events.Add("no"));
        _presenter.ShowChoices(SpeakerInfo.Empty, choices);
    }
}
