/*
 * Tests the pop-ups for messages, questions, names and menus together with the requests that open
 * them, and the overlay that blocks input. Requests come either with callbacks or as tasks that a
 * coroutine yields; both ways end in strings added to the shared list of answers, whose content
 * and order the tests compare. Requests for a pop-up that is already open wait in a queue, so one
 * test can raise several and answer them in turn. After raising a request, a test advances the
 * time until the pop-up takes input.
 */
using System.Collections;
using core;
using flows;
using gameEvent;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class PopUpRequestTests : IDisposable
{
    private const string NameQuestion = "Siapa namamu?";

    // The font has no Cyrillic letters.
    private const char CyrillicLetter = '\u0416';

    // Until a pop-up has grown to full size and accepts a tap.
    private const float OpeningSeconds = 0.2f;

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly List<string> _answers = [];

    public PopUpRequestTests()
    {
        _input = new InputSimulator(_testStage);
        EVENT.Create();
        // Initializes only the system from ViewFactories instead of booting the whole game, after
        // the event system has been created.
        RoutineRunner.Run(SystemRegistry.Initialize([ViewFactories.CreateSystem()]), "start");
    }

    /// <summary>
    /// Looks the label up at each read. It holds the question, or the reason why a name was
    /// refused.
    /// </summary>
    private string ShownText => ((Label)_testStage.Stage.Canvases.Find("message")!).Text;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// A new kind needs a case in both Open and GetPopUp, which throw for values they don't know.
    /// </summary>
    public enum PopUpKind { Message, Question, Name, Menu }

    /// <summary>
    /// Closing a question counts as no, while the other kinds report that they were closed. "Dinda"
    /// is the default text that Open passes, accepted unchanged.
    /// </summary>
    [Theory]
    [InlineData(PopUpKind.Message, "ok", "closed")]
    [InlineData(PopUpKind.Message, "close", "closed")]
    [InlineData(PopUpKind.Question, "yes", "True")]
    [InlineData(PopUpKind.Question, "no", "False")]
    [InlineData(PopUpKind.Question, "close", "False")]
    [InlineData(PopUpKind.Name, "ok", "Dinda")]
    [InlineData(PopUpKind.Name, "close", "closed")]
    [InlineData(PopUpKind.Menu, "sleep", "slept")]
    [InlineData(PopUpKind.Menu, "close", "closed")]
    public void Button_closes_pop_up_and_reports_one_result(PopUpKind popUp, string button, string result) =>
        AssertReportsOneResult(popUp, () => _input.Tap(_testStage.Stage.Canvases.Find(button)!), result);

    [Theory]
    [InlineData(PopUpKind.Message, Key.Enter, "closed")]
    [InlineData(PopUpKind.Message, Key.Escape, "closed")]
    [InlineData(PopUpKind.Question, Key.Enter, "True")]
    [InlineData(PopUpKind.Question, Key.Escape, "False")]
    [InlineData(PopUpKind.Name, Key.Enter, "Dinda")]
    [InlineData(PopUpKind.Name, Key.Escape, "closed")]
    [InlineData(PopUpKind.Menu, Key.Escape, "closed")]
    public void Key_closes_pop_up_and_reports_one_result(PopUpKind popUp, Key key, string result) =>
        AssertReportsOneResult(popUp, () => _input.PressKeys(key), result);

    /// <summary>
    /// Hide is bound to the pop-up before anything is opened, so the same instance has to serve
    /// both queued callers.
    /// </summary>
    [Theory]
    [InlineData(PopUpKind.Message, "closed")]
    [InlineData(PopUpKind.Question, "False")]
    [InlineData(PopUpKind.Name, "closed")]
    [InlineData(PopUpKind.Menu, "closed")]
    public void Pop_up_hidden_by_code_reports_one_result(PopUpKind popUp, string result) =>
        AssertReportsOneResult(popUp, GetPopUp(popUp).Hide, result);

    [Fact]
    public void Coroutine_waits_until_the_pop_up_is_answered()
    {
        RoutineRunner.Run(ShowPopUps(), "talk");
        // Closes the message, says yes, gives no name, accepts the default name, and closes its question.
        foreach (Key key in (ReadOnlySpan<Key>)[Key.Escape, Key.Enter, Key.Escape, Key.Enter, Key.Escape])
        {
            int answerCount = _answers.Count;
            _testStage.Play(seconds: 1);
            // The coroutine must not go on by itself, so a second without input may not add an
            // answer.
            Assert.Equal(answerCount, _answers.Count);

            _input.PressKeys(key);
            // Gives the coroutine time to resume, record its answer and open the next pop-up
            // before the answers are counted again.
            _testStage.Play(seconds: 0.1f);
        }
        // Five keys give six entries, because the last Escape runs the close callback and then
        // lets the coroutine record an empty name.
        Assert.Equal(["has read it", "True", "no name", "Dinda", "closed", "''"], _answers);
    }

    /// <summary>
    /// The keys confirm the preselected button, which is yes for a normal question and no for a
    /// risky one.
    /// </summary>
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
        _testStage.Play(OpeningSeconds);
        _input.PressKeys(key);
        Assert.Equal([answer], _answers);
    }

    [Fact]
    public void Answer_chosen_by_keys_is_not_preselected_in_the_next_question()
    {
        for (int i = 0; i < 2; i++) AskQuestionRequest.Raise("Yakin?", isSure => _answers.Add($"{isSure}"), isRisky: true);
        _testStage.Play(OpeningSeconds);
        // Right moves from the preselected no to yes, and the first Enter confirms it. The second
        // Enter answers the next question, where the selection has to be back on no.
        _input.PressKeys(Key.Right, Key.Enter, Key.Enter);
        Assert.Equal(["True", "False"], _answers);
    }

    [Fact]
    public void Name_field_has_focus_at_once_and_refuses_an_invalid_name()
    {
        AskName();

        // Two letters are one too few, so Enter is refused, and Escape can't close this pop-up.
        // Typing "u" afterwards completes "Ayu", which shows that the refused text was kept.
        _input.Type("Ay").PressKeys(Key.Enter, Key.Escape); // replaces the default text
        Assert.Empty(_answers);

        _input.Type("u").PressKeys(Key.Enter);
        Assert.Equal(["Ayu"], _answers);
    }

    [Fact]
    public void Name_field_says_why_it_refuses_a_letter_that_the_font_lacks()
    {
        AskName();

        _input.Type("Ayu" + CyrillicLetter).PressKeys(Key.Enter);
        // Only checks that the question gave way to some other text, so the wording of the reason
        // can change freely.
        Assert.NotEqual(NameQuestion, ShownText);
        Assert.Empty(_answers);

        // Removing the letter makes the text valid again, and the question returns without another
        // Enter.
        _input.PressKeys(Key.Backspace);
        Assert.Equal(NameQuestion, ShownText);
    }

    [Fact]
    public void Default_name_is_accepted_even_if_the_font_lacks_its_letters()
    {
        string savedName = new(CyrillicLetter, 5); // older saves have such names
        // The saved name is passed as the default and confirmed unedited; typing such a letter
        // would be refused, as in the test above.
        InputTextRequest.Raise(savedName, "Simpan sebagai apa?", _answers.Add, onClose: null, rule: null);
        _testStage.Play(seconds: 1);

        _input.PressKeys(Key.Enter);

        Assert.Equal([savedName], _answers);
    }

    [Fact]
    public void Typed_name_ends_after_12_characters()
    {
        AskName();
        // "Ayu " has 4 characters, "<b>" 3 and "Kenan" 5, which makes 12. Tags count as ordinary
        // characters and are kept in the answer.
        _input.Type("Ayu <b>Kenanga</b>").PressKeys(Key.Enter);
        Assert.Equal(["Ayu <b>Kenan"], _answers);
    }

    [Fact]
    public void Key_combination_does_not_confirm_a_name_as_its_letter_does_elsewhere()
    {
        AskName();
        // "Ayu" is a valid name, so an answer would be recorded if the combination confirmed as E
        // alone does for a question.
        _input.Type("Ayu").PressKeyCombination(Key.Control, Key.E);
        Assert.Empty(_answers);
    }

    /// <summary>
    /// "Ayu Kenangasari" has exactly 15 characters, and the added 1 makes 16. Three spaces have the
    /// right length but are refused, so length alone isn't enough.
    /// </summary>
    [Theory]
    [InlineData("Yu", false)]
    [InlineData("Ayu", true)]
    [InlineData("Ayu Kenangasari", true)]
    [InlineData("Ayu Kenangasari1", false)]
    [InlineData("   ", false)]
    public void Player_name_has_3_to_15_characters(string name, bool isValid) =>
        Assert.Equal(isValid, InputTextRequest.IsValidPlayerName(name));

    [Fact]
    public void Busy_overlay_blocks_all_input()
    {
        var button = new Button { Width = 200, Height = 200, Clicked = () => _answers.Add("rings") };
        _testStage.Add("hall").Add(new Canvas { Children = [button] });
        BusyOverlayRequest.Raise(true);
        // Raised twice but lifted once below: the requests aren't counted, and a single false ends
        // the block.
        BusyOverlayRequest.Raise(true);
        _testStage.Step();
        // Tries the pointer and then the keyboard, since Tab and Enter could reach the button
        // without a tap.
        _input.Tap(button).PressKeys(Key.Tab, Key.Enter);
        Assert.Empty(_answers);

        BusyOverlayRequest.Raise(false);
        // No step comes before this tap, so the overlay has to release the input immediately.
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
        // IsYieldBreak tells a pop-up closed without a name from one that gave a result, so it is
        // checked before Result is read.
        _answers.Add(name.IsYieldBreak ? "no name" : name.Result);

        WaitTask<ValueResult<string>> input = InputTextRequest.AskAsync("Dinda", "Siapa namamu?", onClose: null, rule: null);
        yield return input;
        _answers.Add($"{input.Result.value}");

        // The callback runs before the coroutine resumes, so "closed" comes ahead of the entry
        // below.
        input = InputTextRequest.AskAsync("Dinda", "Siapa namamu?", onClose: () => _answers.Add("closed"), rule: null);
        yield return input;
        // The quotes keep an empty value visible in the list; a null would look the same.
        _answers.Add($"'{input.Result.value}'");
    }

    /// <summary>Opens a pop-up for two callers, closes it twice, and checks that each caller hears of its own result only.</summary>
    private void AssertReportsOneResult(PopUpKind popUp, Action close, string result)
    {
        Open(popUp, "first");
        Open(popUp, "second"); // waits in the queue

        _testStage.Play(OpeningSeconds);
        close();
        // Also shows that the second caller, still waiting, hears nothing when the first pop-up
        // closes.
        Assert.Equal([$"first {result}"], _answers);
        // The queued pop-up opens by itself after the first, and needs the same time before it
        // accepts input.
        _testStage.Play(OpeningSeconds);
        close();
        Assert.Equal([$"first {result}", $"second {result}"], _answers);
        Assert.False(GetPopUp(popUp).IsOpen);
    }

    private void Open(PopUpKind popUp, string caller)
    {
        // Puts the caller's name in front, so that a result delivered to the wrong caller shows up
        // in the list.
        void Record(string result) => _answers.Add($"{caller} {result}");
        void RecordClosed() => Record("closed");
        switch (popUp)
        {
            case PopUpKind.Message: ShowMessageRequest.Raise("Toko masih tutup.", RecordClosed); break;
            // The question gets no close callback, because closing it arrives here as false.
            case PopUpKind.Question: AskQuestionRequest.Raise("Pulang sekarang?", isYes => Record($"{isYes}")); break;
            case PopUpKind.Name: InputTextRequest.Raise("Dinda", NameQuestion, Record, RecordClosed, rule: null); break;
            // The menu is filled directly through its pop-up rather than by a request, and its one
            // button is found under the name "sleep".
            case PopUpKind.Menu: UISystem.GetPopUp<PopUpMenuButton>().Set("", RecordClosed, ("sleep", () => Record("slept"))); break;
            default: throw new ArgumentOutOfRangeException(nameof(popUp), popUp, null);
        }
    }

    private static PopUpView GetPopUp(PopUpKind popUp) => popUp switch
    {
        PopUpKind.Message => UISystem.GetPopUp<PopUpInfo>(),
        PopUpKind.Question => UISystem.GetPopUp<PopUpQuestion>(),
        PopUpKind.Name => UISystem.GetPopUp<PopUpInputTextField>(),
        PopUpKind.Menu => UISystem.GetPopUp<PopUpMenuButton>(),
        _ => throw new ArgumentOutOfRangeException(nameof(popUp), popUp, null),
    };

    /// <summary>Asks for the player's name, with a default that typing replaces. The pop-up can't be closed without a name.</summary>
    private void AskName()
    {
        EVENT.Invoke(new InputTextRequest("Default", NameQuestion, _answers.Add, null, InputTextRequest.IsValidPlayerName, noClose: true));
        // A single step is enough, since the field takes typed text before the pop-up has grown to
        // full size.
        _testStage.Step();
    }
}
