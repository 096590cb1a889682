using System.Collections;
using core;
using engine.tests;
using flows;
using gameEvent;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class PopUpRequestTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly List<string> _answers = [];

    public PopUpRequestTests()
    {
        _input = new InputSimulator(_testStage);
        EVENT.Create();
        RoutineRunner.Run(SystemRegistry.Initialize([ViewTemplates.CreateSystem()]), "start");
    }

    private string ShownText => ((Label)_testStage.Stage.Canvases.Find("message")!).Text;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("message", "ok", "closed")]
    [InlineData("message", "close", "closed")]
    [InlineData("message", "Enter", "closed")]
    [InlineData("message", "Escape", "closed")]
    [InlineData("message", "hide", "closed")]
    [InlineData("question", "yes", "True")]
    [InlineData("question", "no", "False")]
    [InlineData("question", "close", "False")]
    [InlineData("question", "Enter", "True")]
    [InlineData("question", "Escape", "False")]
    [InlineData("question", "hide", "False")]
    [InlineData("name", "ok", "Dinda")]
    [InlineData("name", "close", "closed")]
    [InlineData("name", "Enter", "Dinda")]
    [InlineData("name", "Escape", "closed")]
    [InlineData("name", "hide", "closed")]
    [InlineData("menu", "sleep", "slept")]
    [InlineData("menu", "close", "closed")]
    [InlineData("menu", "Escape", "closed")]
    [InlineData("menu", "hide", "closed")]
    public void Pop_up_reports_its_result_exactly_once_however_it_closes(string popUp, string closedBy, string answer)
    {
        Open(popUp, "first");
        Open(popUp, "second"); // queued

        Close(popUp, closedBy);
        Assert.Equal([$"first {answer}"], _answers);
        Close(popUp, closedBy);
        Assert.Equal([$"first {answer}", $"second {answer}"], _answers);
        Assert.False(PopUp(popUp).IsOpen);
    }

    [Fact]
    public void Coroutine_waits_until_the_pop_up_is_answered()
    {
        RoutineRunner.Run(ShowPopUps(), "talk");
        foreach (Key key in (ReadOnlySpan<Key>)[Key.Escape, Key.Enter, Key.Escape, Key.Enter, Key.Escape])
        {
            int answerCount = _answers.Count;
            _testStage.Play(seconds: 1);
            Assert.Equal(answerCount, _answers.Count);

            _input.PressKeys(key);
            _testStage.Play(seconds: 0.1f);
        }
        Assert.Equal(["has read it", "True", "no name", "Dinda", "closed", "''"], _answers);
    }

    [Theory]
    [InlineData(false, Key.Enter, "True")]
    [InlineData(false, Key.Space, "True")]
    [InlineData(false, Key.E, "True")]
    [InlineData(true, Key.Enter, "False")]
    [InlineData(true, Key.Space, "False")]
    [InlineData(true, Key.E, "False")]
    public void Quick_key_press_confirms_unless_the_question_is_risky(bool isRisky, Key key, string answer)
    {
        AskQuestionRequest.Raise("Dibuang?", isSure => _answers.Add($"{isSure}"), isRisky);
        _testStage.Play(seconds: 0.2f);
        _input.PressKeys(key);
        Assert.Equal([answer], _answers);
    }

    [Fact]
    public void Answer_chosen_by_keys_is_not_preselected_in_the_next_question()
    {
        for (int questions = 0; questions < 2; questions++)
        {
            AskQuestionRequest.Raise("Yakin?", isSure => _answers.Add($"{isSure}"), isRisky: true);
        }
        _testStage.Play(seconds: 0.2f);
        _input.PressKeys(Key.Right, Key.Enter, Key.Enter);
        Assert.Equal(["True", "False"], _answers);
    }

    [Fact]
    public void Text_input_has_focus_at_once_and_accepts_only_valid_names()
    {
        EVENT.Invoke(
            new InputTextRequest("Default", "Siapa namamu?", _answers.Add, null, InputTextRequest.IsValidPlayerName, noClose: true));
        _testStage.Step();
        _input.Type("Ay").PressKeys(Key.Enter, Key.Escape); // replaces the default text
        _input.Type("u \u0416").PressKeys(Key.Enter); // the font has no Cyrillic letters
        Assert.NotEqual("Siapa namamu?", ShownText); // the reason is shown
        _input.PressKeys(Key.Backspace, Key.Backspace, Key.Backspace);
        Assert.Equal(("Siapa namamu?", 0), (ShownText, _answers.Count));

        _input.Type("u <b>Kenanga</b>").PressKeyCombination(Key.Control, Key.E); // must not confirm as E alone does
        Assert.Empty(_answers);
        _input.PressKeys(Key.Enter);
        Assert.Equal(["Ayu <b>Kenan"], _answers); // limited to 12 letters

        InputTextRequest.Raise("\u0416\u0438\u0437\u043d\u044c", "Simpan sebagai apa?", _answers.Add, onClose: null, rule: null);
        _testStage.Play(seconds: 1);
        _input.PressKeys(Key.Enter); // allowed: older saves have such names
        Assert.Equal(2, _answers.Count);
    }

    [Theory]
    [InlineData("Yu", false)]
    [InlineData("Ayu", true)]
    [InlineData("Ayu Kenangasari", true)]
    [InlineData("Ayu Kenangasari1", false)]
    [InlineData("   ", false)]
    public void Player_name_has_3_to_15_letters(string name, bool isValid) =>
        Assert.Equal(isValid, InputTextRequest.IsValidPlayerName(name));

    [Fact]
    public void Busy_overlay_blocks_all_input()
    {
        var button = new Button { Width = 200, Height = 200, Clicked = () => _answers.Add("rings") };
        _testStage.Add("hall").Add(new Canvas { Children = [button] });
        BusyOverlayRequest.Raise(true);
        BusyOverlayRequest.Raise(true);
        _testStage.Step();
        _input.Tap(button).PressKeys(Key.Tab, Key.Enter);
        Assert.Empty(_answers);

        BusyOverlayRequest.Raise(false);
        _input.Tap(button);
        Assert.Equal(["rings"], _answers);
    }

    private IEnumerator ShowPopUps()
    {
        yield return ShowMessageRequest.Wait("Selamat datang.");
        _answers.Add("has read it");

        WaitTask<bool> answer = AskQuestionRequest.Ask("Betah di sini?");
        yield return answer;
        _answers.Add($"{answer.Result}");

        WaitTask<string> name = InputTextRequest.Ask("", "Siapa namamu?", rule: null, noClose: false);
        yield return name;
        _answers.Add(name.IsYieldBreak ? "no name" : name.Result);

        WaitTask<ValueResult<string>> input = InputTextRequest.AskAsync("Dinda", "Siapa namamu?", onClose: null, rule: null);
        yield return input;
        _answers.Add($"{input.Result.value}");

        input = InputTextRequest.AskAsync("Dinda", "Siapa namamu?", onClose: () => _answers.Add("closed"), rule: null);
        yield return input;
        _answers.Add($"'{input.Result.value}'");
    }

    private void Open(string popUp, string caller)
    {
        void Record(string answer) => _answers.Add($"{caller} {answer}");
        void RecordClosed() => Record("closed");
        switch (popUp)
        {
            case "message": ShowMessageRequest.Raise("Toko masih tutup.", RecordClosed); break;
            case "question": EVENT.Invoke(new AskQuestionRequest("Pulang sekarang?", answer => Record($"{answer}"))); break;
            case "name": InputTextRequest.Raise("Dinda", "Siapa namamu?", Record, RecordClosed, InputTextRequest.IsValidPlayerName); break;
            default: UISystem.GetPopUp<PopUpMenuButton>().Set("", RecordClosed, ("sleep", () => Record("slept"))); break;
        }
    }

    private void Close(string popUp, string closedBy)
    {
        _testStage.Play(seconds: 0.2f);
        if (closedBy == "hide") PopUp(popUp).Hide();
        else if (Enum.TryParse(closedBy, out Key key)) _input.PressKeys(key);
        else _input.Tap(_testStage.Stage.Canvases.Find(closedBy)!);
    }

    private static PopUpView PopUp(string name) => name switch
    {
        "message" => UISystem.GetPopUp<PopUpInfo>(),
        "question" => UISystem.GetPopUp<PopUpQuestion>(),
        "name" => UISystem.GetPopUp<PopUpInputTextField>(),
        _ => UISystem.GetPopUp<PopUpMenuButton>(),
    };
}
