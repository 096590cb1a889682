/*
 * Drives a DialogBoxPresenter directly, without dialogue graphs, and checks paging, queuing,
 * questions and interruption. The constructor turns its events into state that the tests read:
 * _seen is the text last shown, _asked the last question, _timeLeft the remaining share of the
 * answering time, and _heard the order of closings and callbacks. Time moves on when a test calls
 * Play or Step on _quiet, and Next stands for a tap.
 */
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
    public void A_tap_completes_the_page_and_the_next_one_turns_it()
    {
        // The blank line separates two pages, and the leading #nina-1# is not part of the shown
        // text.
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
    public void Whoever_waits_for_his_line_has_his_turn_and_a_mere_remark_is_dropped()
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty, () => _heard.Add("one"));
        _presenter.ShowText("Dua", SpeakerInfo.Empty, () => _heard.Add("two"));
        _presenter.ShowText("Hm?", SpeakerInfo.Empty);
        _presenter.ShowText(" ", SpeakerInfo.Empty, () => _heard.Add("never"));
        // Four taps are enough, two for each of the first two lines; the rest must do nothing.
        // "Hm?" is dropped as it has no callback, and the blank text calls back without opening
        // the box, so no "closed" comes before "never".
        for (int taps = 0; taps < 8; taps++) _presenter.Next();

        Assert.Equal(["closed", "one", "closed", "two", "never"], _heard);
    }

    [Fact]
    public void Whoever_is_cut_short_is_not_called()
    {
        _presenter.ShowText("Halo, Warga!", SpeakerInfo.Empty, () => _heard.Add("done"));
        _presenter.Hide();
        _presenter.Next();

        Assert.Equal(["closed"], _heard);
    }

    [Theory]
    [InlineData("Halo!", "read", false)]
    [InlineData("", "", false)]    // there is nothing to read
    [InlineData("Halo!", "asked", false)]
    [InlineData("Halo!", "cut short", true)]
    public void Whoever_waits_until_she_has_read_it_never_waits_for_ever(string text, string end, bool isCutShort)
    {
        _presenter.ShowText("Satu", SpeakerInfo.Empty); // somebody is speaking already
        WaitCondition reading = _presenter.Say(text, SpeakerInfo.Empty);
        Assert.True(reading.KeepWaiting(0));
        // One tap completes "Satu" and one closes it. After that the empty text has nothing left
        // to wait for, while "Halo!" is on show and needs two more.
        for (int taps = 0; taps < 2; taps++) _presenter.Next();
        Assert.Equal(text != "", reading.KeepWaiting(0));

        if (end == "read") _presenter.Next();
        if (end == "read") _presenter.Next();
        if (end == "asked") Ask(seconds: 0);
        if (end == "cut short") _presenter.Hide();
        // Waiting ends in all these cases, but IsYieldBreak is set when Hide cuts the line short,
        // not when a question takes over.
        Assert.Equal((false, isCutShort), (reading.KeepWaiting(0), reading.IsYieldBreak));
    }

    [Theory]
    [InlineData("answered", 1)]
    [InlineData("silent", null)]
    [InlineData("asked something else", null)]
    [InlineData("cut short", null)]
    public void Whoever_waits_for_her_answer_hears_that_there_is_none(string end, int? answer)
    {
        var question = new DialogChoiceSet { TimeLimit = 1 };
        foreach (string words in (string[])["Ya", "Nggak"]) question.AddChoice(words);
        WaitTask<int?> asking = _presenter.Ask(SpeakerInfo.Empty, question);
        Assert.True(asking.KeepWaiting(0));

        if (end == "answered") _asked.Choices[1].OnPick!();
        if (end == "silent") _quiet.Play(seconds: 1.1f);
        if (end == "asked something else") Ask(seconds: 0);
        if (end == "cut short") _presenter.Hide();
        // The result is the index of the picked choice, here 1 for "Nggak", and null when no
        // answer came.
        Assert.Equal((false, answer), (asking.KeepWaiting(0), asking.Result));
    }

    [Fact]
    public void She_answers_once_and_only_what_she_was_asked()
    {
        // The processor comes with the line but still fills in [itemquest] in the question that
        // follows; [maaf] stays as written.
        _presenter.ShowText("Halo!", SpeakerInfo.Empty, processor: new Wish());
        Ask(seconds: 0);
        _presenter.Next();
        Assert.True(_presenter.IsSpeaking);
        Assert.Equal(["Mau Apel?", "Apel? Mau!", "[maaf]"], [_asked.Question, .. _asked.Choices.Select(static answer => answer.Text)]);

        DialogChoiceSet first = _asked;
        first.Choices[1].OnPick!();
        Ask(seconds: 0);
        // The old set is no longer the open question, so picking from it changes nothing. A limit
        // of 0 means no countdown, so the new question is still open after 60 seconds.
        first.Choices[0].OnPick!();
        _quiet.Play(seconds: 60);

        Assert.Equal(["closed", "no"], _heard);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Who_thinks_too_long_has_said_nothing()
    {
        Ask(seconds: 2);
        _quiet.Play(seconds: 1);
        // The progress is a fraction: 1 of 2 seconds leaves about 0.5.
        Assert.InRange(_timeLeft, 0.48f, 0.52f);

        _quiet.Play(seconds: 1.1f);
        _asked.Choices[0].OnPick!();
        Assert.Equal((0, false), (_timeLeft, _presenter.IsSpeaking));
        Assert.Equal(["closed", "silence"], _heard);
    }

    [Fact]
    public void What_is_over_disturbs_nobody_any_more()
    {
        Ask(seconds: 1);
        _presenter.Hide();
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty, () => _heard.Add("done"));
        _quiet.Play(seconds: 0.1f);
        // Unlike Hide, a question that takes over from a line runs that line's callback.
        Ask(seconds: 0);
        _seen = "";
        // Long enough for the hidden question's one second to run out and for the interrupted line
        // to type on; neither may have any effect.
        _quiet.Play(seconds: 2);

        Assert.Equal(["closed", "done"], _heard); // whoever was interrupted can go on, after her answer
        Assert.Equal("", _seen);
        Assert.True(_presenter.IsSpeaking);
    }

    [Fact]
    public void Nothing_is_made_anew_between_two_letters()
    {
        _presenter.ShowText("Makan dulu, Nduk.", SpeakerInfo.Empty);
        _quiet.Play(seconds: 2);
        AssertQuiet();

        Ask(seconds: 60);
        _quiet.Play(seconds: 1);
        AssertQuiet();

        void AssertQuiet()
        {
            // The counter is per thread, and the time played before each measurement lets one-time
            // allocations happen first.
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
