using engine.tests;

namespace dialog.tests;

public sealed class PresenterTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly DialogBoxPresenter _presenter = new();
    private readonly List<string> _heard = [];
    private string _seen = "";

    public PresenterTests()
    {
        _presenter.TextShown += text => _seen = text;
        _presenter.Closed += () => _heard.Add("closed");
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void A_tap_completes_the_page_and_the_next_one_turns_it()
    {
        _presenter.ShowText("Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", SpeakerInfo.Empty, () => _heard.Add("done"));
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
}
