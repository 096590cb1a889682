using core;
using localization;
using player;
using time;
using userInterface;

namespace screens;

/// <summary>
/// Asks for confirmation before the program quits during a game, since progress since the last save is lost. Closing the window a
/// second time quits at once, in case the question isn't visible. During a cutscene, Escape asks the same question and also
/// offers the settings; the cutscene pauses meanwhile.
/// </summary>
public sealed class QuitDialog : Component
{
    private bool _isAsking;

    /// <summary>Returns the question, with the time of the last save in it.</summary>
    internal static string GetQuestionText(LocalizeString question)
    {
        (Date day, Time time) = GLOBAL.LastSaveGameTime;
        return question.GetText(GLOBAL.LastSaveTime == GLOBAL.NeverSaved
            ? MenuTexts.NeverSaved
            : MenuTexts.LastSaved.GetText(day.GetShortDateLabel(), $"{time}"));
    }

    protected override void OnEnable()
    {
        Stage.Platform.QuitRequested += OnQuitRequested;
        Stage.Input.KeyPressed += OnKeyPressed;
    }

    protected override void OnDisable()
    {
        Stage.Platform.QuitRequested -= OnQuitRequested;
        Stage.Input.KeyPressed -= OnKeyPressed;
    }

    // Pauses the cutscene behind the question, and behind the settings opened from it.
    protected override void OnUpdate()
    {
        bool isCutsceneCovered = _isAsking || UISystem.Panels.Top is { IsOverCutscene: true };
        GLOBAL.App.IsFlowSuspended = GLOBAL.IsScenePlaying && isCutsceneCovered;
    }

    private void OnQuitRequested()
    {
        if (GLOBAL.InMainMenu || _isAsking) Stage.Platform.Quit();
        else Ask(extraElement: null);
    }

    private void OnKeyPressed(Key key)
    {
        bool canAsk = !_isAsking && !UISystem.HasOpenPopUp;
        if (key == Key.Escape && GLOBAL.IsScenePlaying && canAsk) Ask(extraElement: CreateSettingsButton());
    }

    private void Ask(Element? extraElement)
    {
        _isAsking = true;
        UISystem.GetPopUp<PopUpQuestion>().Set(GetQuestionText(MenuTexts.ConfirmQuit),
            yes: Stage.Platform.Quit, no: OnCancel, close: OnCancel, subject: extraElement, isRisky: true);
    }

    private void OnCancel() => _isAsking = false;

    private TextButton CreateSettingsButton() => new(Stage.Theme, MenuTexts.Settings, "settings")
    {
        Name = "settings",
        Sound = ButtonSound.Open,
        Clicked = static () =>
        {
            UISystem.GetPopUp<PopUpQuestion>().Hide();
            UISystem.Panels.Push<SettingsMenu>();
        },
    };
}
