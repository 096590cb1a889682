using engine.tests;
using tovarine.util;

namespace dialog.tests;

public sealed class PresenterTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly DialogBoxPresenter _presenter = new();
    private readonly List<string> _heard = [];
    private DialogChoiceSet _asked = new();
    private float _timeLeft = 1;
    private string _seen = "";

    public PresenterTests()
    {
        _presenter.TextShown += text => _seen = text;
        _presenter.ChoicesShown += (_, choices) => _asked = choices;
        _presenter.ChoiceTimeProgress += left => _timeLeft = left;
        _presenter.Closed += () => _heard.Add("closed");
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void First_tap_completes_the_page_and_the_second_turns_it()
    {
        _presenter.ShowText("#nina-1#Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", SpeakerInfo.Empty, () => _heard.Add("done"));
        _quiet.Play(seconds: 0.2f);
        Assert.InRange(_seen.Length, 3, 7);

        _presenter.Next();
        Assert.Equal("Makan dulu, Nduk.", _seen);

        _presenter.Next();
        _quiet.Play(seconds: 2);
        Assert.Equal("Galau itu lauk belakangan.", _seen);
        Assert.Empty(_heard);

        _presenter.Next();
        Assert.Equal(["closed", "done"], _heard);
    }

    [Fact]
    public void Texts_with_callback_are_queued_and_others_dropped_while_one_is_shown()
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty, () => _heard.Add("one"));
        _presenter.ShowText("Dua", SpeakerInfo.Empty, () => _heard.Add("two"));
        _presenter.ShowText("Hm?", SpeakerInfo.Empty);
        _presenter.ShowText(" ", SpeakerInfo.Empty, () => _heard.Add("never"));
        for (int taps = 0; taps < 8; taps++) _presenter.Next();

        Assert.Equal(["closed", "one", "closed", "two", "never"], _heard);
    }

    [Fact]
    public void Hidden_text_does_not_call_back()
    {
        _presenter.ShowText("Halo, Warga!", SpeakerInfo.Empty, () => _heard.Add("done"));
        _presenter.Hide();
        _presenter.Next();

        Assert.Equal(["closed"], _heard);
    }

    [Theory]
    [InlineData("Halo!", "read", false)]
    [InlineData("", "", false)]    // an empty text
    [InlineData("Halo!", "asked", false)]
    [InlineData("Halo!", "cut short", true)]
    public void Coroutine_waiting_for_a_text_goes_on_when_it_is_read_replaced_or_hidden(string text, string end, bool isCutShort)
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty); // shown first
        WaitCondition reading = _presenter.Say(text, SpeakerInfo.Empty);
        Assert.True(reading.KeepWaiting(0));
        for (int taps = 0; taps < 2; taps++) _presenter.Next();
        Assert.Equal(text != "", reading.KeepWaiting(0));

        if (end == "read") _presenter.Next();
        if (end == "read") _presenter.Next();
        if (end == "asked") Ask(seconds: 0);
        if (end == "cut short") _presenter.Hide();
        Assert.Equal((false, isCutShort), (reading.KeepWaiting(0), reading.IsYieldBreak));
    }

    [Theory]
    [InlineData("answered", 1)]
    [InlineData("silent", null)]
    [InlineData("asked something else", null)]
    [InlineData("cut short", null)]
    public void Coroutine_waiting_for_an_answer_gets_null_if_there_is_none(string end, int? answer)
    {
        var question = new DialogChoiceSet { TimeLimit = 1 };
        foreach (string words in (string[])["Ya", "Nggak"]) question.AddChoice(words);
        WaitTask<int?> asking = _presenter.Ask(SpeakerInfo.Empty, question);
        Assert.True(asking.KeepWaiting(0));

        if (end == "answered") _asked.Choices[1].OnPick!();
        if (end == "silent") _quiet.Play(seconds: 1.1f);
        if (end == "asked something else") Ask(seconds: 0);
        if (end == "cut short") _presenter.Hide();
        Assert.Equal((false, answer), (asking.KeepWaiting(0), asking.Result));
    }

    [Fact]
    public void Late_answer_to_an_earlier_question_is_ignored()
    {
        _presenter.ShowText("Halo!", SpeakerInfo.Empty, processor: new Wish());
        Ask(seconds: 0);
        _presenter.Next();
        Assert.True(_presenter.IsSpeaking);
        Assert.Equal(["Mau Apel?", "Apel? Mau!", "[maaf]"], [_asked.Question, .. _asked.Choices.Select(static answer => answer.Text)]);

        DialogChoiceSet first = _asked;
        first.Choices[1].OnPick!();
        Ask(seconds: 0);
        first.Choices[0].OnPick!();
        _quiet.Play(seconds: 60);

        Assert.Equal(["closed", "no"], _heard);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Question_times_out_and_then_accepts_no_answer()
    {
        Ask(seconds: 2);
        _quiet.Play(seconds: 1);
        Assert.InRange(_timeLeft, 0.48f, 0.52f);

        _quiet.Play(seconds: 1.1f);
        _asked.Choices[0].OnPick!();
        Assert.Equal((0, false), (_timeLeft, _presenter.IsSpeaking));
        Assert.Equal(["closed", "silence"], _heard);
    }

    [Fact]
    public void Hidden_question_and_interrupted_text_have_no_late_effects()
    {
        Ask(seconds: 1);
        _presenter.Hide();
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty, () => _heard.Add("done"));
        _quiet.Play(seconds: 0.1f);
        Ask(seconds: 0);
        _seen = "";
        _quiet.Play(seconds: 2);

        Assert.Equal(["closed", "done"], _heard); // an interrupted text calls back, too
        Assert.Equal("", _seen);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Typing_text_and_counting_down_allocate_no_memory()
    {
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty);
        _quiet.Play(seconds: 2);
        AssertQuiet();

        Ask(seconds: 60);
        _quiet.Play(seconds: 1);
        AssertQuiet();

        void AssertQuiet()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 60; i++) _quiet.Step();
            Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        }
    }

    private void Ask(float seconds)
    {
        var choices = new DialogChoiceSet
        {
            Question = "#nina-1#Mau [itemquest]?",
            TimeLimit = seconds,
            OnTimeOut = () => _heard.Add("silence"),
        };
        choices.AddChoice("[itemquest]? Mau!", () => _heard.Add("yes"));
        choices.AddChoice("[maaf]", () => _heard.Add("no"));
        _presenter.ShowChoices(SpeakerInfo.Empty, choices);
    }
}
