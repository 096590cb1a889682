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
    internal static string WordsFor(LocalizeString question)
    {
        (Date day, Time hour) = GLOBAL.SavedMoment;
        return question.GetText(GLOBAL.LastSaveTime == GLOBAL.NeverSaved
            ? MenuTexts.NeverSaved
            : MenuTexts.LastSaved.GetText(day.GetShortDateLabel(), $"{hour}"));
    }

    protected override void OnEnable()
    {
        Stage.Platform.QuitAsked += Ask;
        Stage.Input.KeyPressed += OnKeyPressed;
    }

    protected override void OnDisable()
    {
        Stage.Platform.QuitAsked -= Ask;
        Stage.Input.KeyPressed -= OnKeyPressed;
    }

    protected override void OnUpdate() => GLOBAL.App.IsOnHold =
        GLOBAL.IsScenePlaying && (_isAsking || UISystem.Panels.Top is { IsOverStory: true });

    private void Ask()
    {
        if (GLOBAL.InMainMenu || _isAsking) Stage.Platform.Quit();
        else Ask(besides: null);
    }

    private void OnKeyPressed(Key key)
    {
        bool isFree = !_isAsking && !UISystem.HasOpenPopUp;
        if (key == Key.Escape && GLOBAL.IsScenePlaying && isFree) Ask(besides: SettingsButton());
    }

    private void Ask(Element? besides)
    {
        _isAsking = true;
        UISystem.GetPopUp<PopUpQuestion>().Set(WordsFor(MenuTexts.SureToQuit), Stage.Platform.Quit, Stay, Stay, besides, isRisky: true);
    }

    private void Stay() => _isAsking = false;

    private TextButton SettingsButton() => new(Stage.Theme, MenuTexts.Settings, "settings")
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
