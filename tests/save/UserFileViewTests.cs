/*
 * Drives the panel of save slots as a player would, with keys and taps on a TestStage, and checks
 * labels, offered slots and the reported selection. Save fills slots through UserFileService, Show
 * opens the panel, and Open also waits until Local_0 can be used. The callback given to the panel
 * writes the caller and the slot into _selections. The stage has to be stepped for anything to
 * happen, so the helpers step until the state they need is reached. RestartWithServer sets a
 * server address and boots again.
 */
using core;
using flows;
using userInterface;

namespace save.tests;

public sealed class UserFileViewTests : IDisposable
{
    // Texts for the player.
    private const string EmptySlot = "Kosong", NoNetwork = "Internetnya sedang tidur";

    private readonly TestStage _testStage;
    private readonly InputSimulator _input;
    private readonly List<string> _selections = [];
    private string? _serverAddress;

    public UserFileViewTests()
    {
        // The lambda reads the field when the setting is asked for, so an address set later takes
        // effect at the next start. Null means that there is no such setting.
        _testStage = new TestStage(readSetting: name => name == "PELUNDI_DATA_API" ? _serverAddress : null);
        _input = new InputSimulator(_testStage);
        _testStage.StartProgram();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Slot_shows_the_name_of_its_save_as_the_player_has_typed_it()
    {
        const string name = "<b>[player]"; // looks like markup
        Save(UserFileType.Local_1, name);
        Open("first");

        Label label = Assert.IsType<Label>(FindSlot("Local_1").Find("fileName"));
        // The name has 11 characters. If the label took <b> for a tag, its character count would
        // be lower although the text is the same.
        Assert.Equal((name, name.Length), (label.Text, label.CharacterCount));
    }

    [Fact]
    public void Empty_slot_says_so()
    {
        Open("first");

        Assert.Equal(EmptySlot, Assert.IsType<Label>(FindSlot("Local_0").Find("fileName")).Text);
    }

    [Fact]
    public void Reopened_panel_calls_back_only_its_latest_caller()
    {
        Open("first");
        _input.PressKeys(Key.Escape);
        // The panel is opened again with another callback, which must replace the first one; if
        // both were kept, the tap would also record first Local_1.
        Open("second");

        _input.Tap(FindSlot("Local_1"));

        Assert.Equal(["second Local_1"], _selections);
    }

    [Fact]
    public void Enter_selects_the_latest_save()
    {
        // The latest save is in the middle slot, so choosing the first or the last slot would
        // fail.
        Save(UserFileType.Local_0, "Panen", hour: 9);
        Save(UserFileType.Local_1, "Hujan", hour: 21);
        Save(UserFileType.Local_2, "Pasar", hour: 15);
        Open("first");

        _input.PressKeys(Key.Enter);

        Assert.Equal(["first Local_1"], _selections);
    }

    [Fact]
    public void Enter_in_the_main_menu_opens_the_saves_but_selects_none()
    {
        Save(UserFileType.Local_1, "Hujan");
        _testStage.Restart();
        _testStage.StartProgram();

        _input.PressKeys(Key.Enter);
        // One press may open the list but not also pick from it. The second of play gives such a
        // selection time to happen; Local_1 would then no longer be usable.
        _testStage.Play(seconds: 1);

        Assert.True(_testStage.CanUse("Local_1"));
    }

    [Fact]
    public void Slot_in_the_second_column_appears_once_it_holds_a_save()
    {
        Open("first");
        // No server is set here, and the empty Net_1 is hidden. Below it appears with its save,
        // while the empty Paid_0 stays hidden.
        Assert.False(_testStage.CanUse("Net_1"));
        _input.PressKeys(Key.Escape);

        Save(UserFileType.Net_1, "Panen");
        Open("second");

        Assert.True(_testStage.CanUse("Net_1"));
        Assert.False(_testStage.CanUse("Paid_0"));
    }

    [Fact]
    public void All_slots_are_offered_on_a_real_server()
    {
        // The same answer goes to each request, so it has the fields for a single document and for
        // a list, both without saves. Paid_0 is thus offered although it is empty.
        using var testServer = new TestServer(TestServer.CreateResponse("""{"document":null,"documents":[]}"""));
        RestartWithServer(testServer.Address);
        _testStage.StepUntil(() => _testStage.IsInMainMenu);

        Open("first");

        Assert.True(_testStage.CanUse("Paid_0"));
    }

    [Fact]
    public void Without_network_an_error_is_shown_and_the_view_closes()
    {
        // Set before the restart, because the start already contacts the server.
        _testStage.HasNetwork = false;
        RestartWithServer("https://pelundi.example");
        _testStage.StepUntil(() => _testStage.CanUse("ok")); // the start needs the server, too
        _input.PressKeys(Key.Enter);

        // Show is used instead of Open, which would wait for Local_0 while the error is on the
        // screen.
        UserFileView view = Show("first");
        _testStage.StepUntil(() => _testStage.CanUse("ok"));
        Assert.StartsWith(NoNetwork, ((Label)_testStage.Stage.Canvases.Find("message")!).Text);
        _input.PressKeys(Key.Enter);
        // Closing takes effect with a step of the stage, so one is needed before the view is
        // checked.
        _testStage.Step();
        Assert.False(view.IsOpen);
        Assert.True(_testStage.IsInMainMenu);
    }

    [Fact]
    public void View_cannot_be_closed_if_a_slot_is_required()
    {
        UserFileView view = Show("first", canUserClose: false);
        // Escape is pressed once the slots can be used, so that the key meets a fully opened view.
        _testStage.StepUntil(() => _testStage.CanUse("Local_0"));

        _input.PressKeys(Key.Escape);

        Assert.True(view.IsOpen);
    }

    private Element FindSlot(string name) => _testStage.Stage.Canvases.Find(name)!;

    /// <summary>
    /// Goes past the view and saves through the service. The hour decides which save is the latest;
    /// the day is the same for all.
    /// </summary>
    private void Save(UserFileType slot, string name, int hour = 20)
    {
        Task saving = UserFileService.Save("Ayu", slot, GLOBAL.UserId, new DateTime(2026, 3, 12, hour, 15, 0), name);
        // The stage is stepped until the task has ended, instead of blocking on it.
        _testStage.StepUntil(() => saving.IsCompleted);
    }

    private void RestartWithServer(string address)
    {
        // The address must be set before the start, which reads it. Booting.Start doesn't wait for
        // the main menu, so callers step to the state they expect, be it the menu or an error.
        _serverAddress = address;
        _testStage.Restart();
        Booting.Start(_testStage.Stage);
    }

    /// <summary>Opens the panel, and waits for the saves.</summary>
    /// <param name="caller">Recorded with each selected slot.</param>
    private void Open(string caller)
    {
        Show(caller);
        _testStage.StepUntil(() => _testStage.CanUse("Local_0"));
    }

    /// <summary>
    /// Returns without waiting for the saves, so that a test can also watch a view that fails to
    /// load them.
    /// </summary>
    private UserFileView Show(string caller, bool canUserClose = true)
    {
        UserFileView view = UISystem.GetPopUp<UserFileView>();
        view.Set(slot => _selections.Add($"{caller} {slot}"), allowDelete: true, canUserClose);
        return view;
    }
}
