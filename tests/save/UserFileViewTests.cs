using core;
using engine.tests;
using flows;
using online.tests;
using userInterface;

namespace save.tests;

public sealed class UserFileViewTests : IDisposable
{
    private readonly QuietStage _quiet;
    private readonly Hand _hand;
    private readonly List<string> _heard = [];
    private string? _server;

    public UserFileViewTests()
    {
        _quiet = new QuietStage(setting: name => name == "PELUNDI_DATA_API" ? _server : null);
        _hand = new Hand(_quiet);
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Slot_shows_the_name_of_its_save_and_calls_back_the_latest_caller()
    {
        const string name = "<b>[player]";
        Save(UserFileType.Local_1, name);
        Open("first");
        Label shown = Assert.IsType<Label>(Place("Local_1").Find("fileName"));
        Assert.Equal((name, name.Length), (shown.Text, shown.LetterCount)); // markup is shown as typed
        Assert.Equal("Kosong", Assert.IsType<Label>(Place("Local_0").Find("fileName")).Text);

        _hand.Strike(Key.Escape);
        Open("second");
        _hand.Tap(Place("Local_1"));
        Assert.Equal(["second Local_1"], _heard);
    }

    [Fact]
    public void Enter_selects_the_latest_save()
    {
        Save(UserFileType.Local_0, "Panen", hour: 9);
        Save(UserFileType.Local_1, "Hujan", hour: 21);
        Save(UserFileType.Local_2, "Pasar", hour: 15);
        Open("first");
        _hand.Strike(Key.Enter);

        Assert.Equal(["first Local_1"], _heard);

        _quiet.Restart();
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        _hand.Strike(Key.Enter); // Enter also opens this view
        _quiet.Play(seconds: 1);
        Assert.True(_quiet.Has("Local_1"));
    }

    [Fact]
    public void Online_slot_appears_once_it_holds_a_save()
    {
        Open("first");
        Assert.False(_quiet.Has("Net_1"));
        _hand.Strike(Key.Escape);

        Save(UserFileType.Net_1, "Panen");
        Open("second");
        Assert.True(_quiet.Has("Net_1"));
        Assert.False(_quiet.Has("Paid_0"));
    }

    [Fact]
    public void Online_slots_are_offered_on_a_real_server()
    {
        using var server = new Server(Server.Answering("""{"document":null,"documents":[]}"""));
        RestartOn(server.Address);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        Open("first");
        Assert.True(_quiet.Has("Paid_0"));
    }

    [Fact]
    public void Without_network_an_error_is_shown_and_the_view_closes()
    {
        _quiet.HasNetwork = false;
        RestartOn("https://pelundi.example");
        _quiet.StepUntil(() => _quiet.Has("ok")); // the start needs the server, too
        _hand.Strike(Key.Enter);

        UserFileView view = Show("first");
        _quiet.StepUntil(() => _quiet.Has("ok"));
        Assert.StartsWith("Internetnya sedang tidur", ((Label)_quiet.Stage.Canvases.Find("words")!).Text);
        _hand.Strike(Key.Enter);
        _quiet.Step();
        Assert.False(view.IsOpen);
        Assert.True(_quiet.Has("newGame"));
    }

    [Fact]
    public void View_cannot_be_closed_if_a_slot_is_required()
    {
        UserFileView view = Show("first", canUserClose: false);
        _quiet.StepUntil(() => _quiet.Has("Local_0"));

        _hand.Strike(Key.Escape);

        Assert.True(view.IsOpen);
    }

    private Element Place(string name) => _quiet.Stage.Canvases.Find(name)!;

    private void Save(UserFileType place, string name, int hour = 20)
    {
        Task saving = UserFileService.Save("Ayu", place, GLOBAL.UserId, new DateTime(2026, 3, 12, hour, 15, 0), name);
        _quiet.StepUntil(() => saving.IsCompleted);
    }

    private void RestartOn(string server)
    {
        _server = server;
        _quiet.Restart();
        Booting.Start(_quiet.Stage);
    }

    private void Open(string caller)
    {
        Show(caller);
        _quiet.StepUntil(() => _quiet.Has("Local_0"));
    }

    private UserFileView Show(string caller, bool canUserClose = true)
    {
        UserFileView view = UISystem.GetPopUp<UserFileView>();
        view.Set(place => _heard.Add($"{caller} {place}"), allowDelete: true, canUserClose);
        return view;
    }
}
