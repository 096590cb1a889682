using System.Collections;
using core;
using engine.tests;
using flows;
using gameEvent;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class RequestTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly List<string> _heard = [];

    public RequestTests()
    {
        _hand = new Hand(_quiet);
        EVENT.Create();
        RoutineRunner.Run(SystemRegistry.Initialize([ViewTemplates.CreateSystem()]), "start");
    }

    private string Words => ((Label)_quiet.Stage.Canvases.Find("words")!).Text;

    public void Dispose() => _quiet.EndWell();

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
    public void Pop_up_reports_its_result_exactly_once_however_it_closes(string popUp, string way, string answer)
    {
        Open(popUp, "first");
        Open(popUp, "second"); // queued

        Leave(popUp, way);
        Assert.Equal([$"first {answer}"], _heard);
        Leave(popUp, way);
        Assert.Equal([$"first {answer}", $"second {answer}"], _heard);
        Assert.False(PopUp(popUp).IsOpen);
    }

    [Fact]
    public void Coroutine_waits_until_the_pop_up_is_answered()
    {
        RoutineRunner.Run(ShowPopUps(), "talk");
        foreach (Key key in (ReadOnlySpan<Key>)[Key.Escape, Key.Enter, Key.Escape, Key.Enter, Key.Escape])
        {
            int heard = _heard.Count;
            _quiet.Play(seconds: 1);
            Assert.Equal(heard, _heard.Count);

            _hand.Strike(key);
            _quiet.Play(seconds: 0.1f);
        }
        Assert.Equal(["has read it", "True", "no name", "Dinda", "closed", "''"], _heard);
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
        AskQuestionRequest.Raise("Dibuang?", isSure => _heard.Add($"{isSure}"), isRisky);
        _quiet.Play(seconds: 0.2f);
        _hand.Strike(key);
        Assert.Equal([answer], _heard);
    }

    [Fact]
    public void Answer_chosen_by_keys_is_not_preselected_in_the_next_question()
    {
        for (int questions = 0; questions < 2; questions++)
        {
            AskQuestionRequest.Raise("Yakin?", isSure => _heard.Add($"{isSure}"), isRisky: true);
        }
        _quiet.Play(seconds: 0.2f);
        _hand.Strike(Key.Right, Key.Enter, Key.Enter);
        Assert.Equal(["True", "False"], _heard);
    }

    [Fact]
    public void Text_input_has_focus_at_once_and_accepts_only_valid_names()
    {
        EVENT.Invoke(new InputTextRequest("Default", "Siapa namamu?", _heard.Add, null, InputTextRequest.IsValidPlayerName, noClose: true));
        _quiet.Step();
        _hand.Type("Ay").Strike(Key.Enter, Key.Escape); // replaces the default text
        _hand.Type("u \u0416").Strike(Key.Enter); // the font has no Cyrillic letters
        Assert.NotEqual("Siapa namamu?", Words); // the reason is shown
        _hand.Strike(Key.Backspace, Key.Backspace, Key.Backspace);
        Assert.Equal(("Siapa namamu?", 0), (Words, _heard.Count));

        _hand.Type("u <b>Kenanga</b>").StrikeWith(Key.Control, Key.E); // must not confirm as E alone does
        Assert.Empty(_heard);
        _hand.Strike(Key.Enter);
        Assert.Equal(["Ayu <b>Kenan"], _heard); // limited to 12 letters

        InputTextRequest.Raise("\u0416\u0438\u0437\u043d\u044c", "Simpan sebagai apa?", _heard.Add, onClose: null, rule: null);
        _quiet.Play(seconds: 1);
        _hand.Strike(Key.Enter); // allowed: older saves have such names
        Assert.Equal(2, _heard.Count);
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
        var bell = new Button { Width = 200, Height = 200, Clicked = () => _heard.Add("rings") };
        _quiet.Add("hall").Add(new Canvas { Children = [bell] });
        BusyOverlayRequest.Raise(true);
        BusyOverlayRequest.Raise(true);
        _quiet.Step();
        _hand.Tap(bell).Strike(Key.Tab, Key.Enter);
        Assert.Empty(_heard);

        BusyOverlayRequest.Raise(false);
        _hand.Tap(bell);
        Assert.Equal(["rings"], _heard);
    }

    private IEnumerator ShowPopUps()
    {
        yield return ShowMessageRequest.Wait("Selamat datang.");
        _heard.Add("has read it");

        WaitTask<bool> answer = AskQuestionRequest.Ask("Betah di sini?");
        yield return answer;
        _heard.Add($"{answer.Result}");

        WaitTask<string> name = InputTextRequest.Ask("", "Siapa namamu?", rule: null, noClose: false);
        yield return name;
        _heard.Add(name.IsYieldBreak ? "no name" : name.Result);

        WaitTask<ValueResult<string>> again = InputTextRequest.AskAsync("Dinda", "Siapa namamu?", onClose: null, rule: null);
        yield return again;
        _heard.Add($"{again.Result.value}");

        again = InputTextRequest.AskAsync("Dinda", "Siapa namamu?", onClose: () => _heard.Add("closed"), rule: null);
        yield return again;
        _heard.Add($"'{again.Result.value}'");
    }

    private void Open(string popUp, string caller)
    {
        void Hear(string answer) => _heard.Add($"{caller} {answer}");
        void HearClosed() => Hear("closed");
        switch (popUp)
        {
            case "message": ShowMessageRequest.Raise("Toko masih tutup.", HearClosed); break;
            case "question": EVENT.Invoke(new AskQuestionRequest("Pulang sekarang?", answer => Hear($"{answer}"))); break;
            case "name": InputTextRequest.Raise("Dinda", "Siapa namamu?", Hear, HearClosed, InputTextRequest.IsValidPlayerName); break;
            default: UISystem.GetPopUp<PopUpMenuButton>().Set("", HearClosed, ("sleep", () => Hear("slept"))); break;
        }
    }

    private void Leave(string popUp, string way)
    {
        _quiet.Play(seconds: 0.2f);
        if (way == "hide") PopUp(popUp).Hide();
        else if (Enum.TryParse(way, out Key key)) _hand.Strike(key);
        else _hand.Tap(_quiet.Stage.Canvases.Find(way)!);
    }

    private static PopUpView PopUp(string name) => name switch
    {
        "message" => UISystem.GetPopUp<PopUpInfo>(),
        "question" => UISystem.GetPopUp<PopUpQuestion>(),
        "name" => UISystem.GetPopUp<PopUpInputTextField>(),
        _ => UISystem.GetPopUp<PopUpMenuButton>(),
    };
}
