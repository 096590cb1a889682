using core;
using localization;
using player;
using time;
using userInterface;

namespace screens;

/// <summary>
/// Asks her before the program ends, while a game is running: what she has not saved goes with it. To close the window
/// once more is an answer, too, also where the question cannot be seen. Escape asks the same in the middle of a scene, where
/// there is no other way out, nor to the settings. The scene waits for her.
/// </summary>
public sealed class Farewell : Component
{
    private bool _isAsking;

    /// <summary>Such a question, below the moment to which she would go back.</summary>
    internal static string WordsFor(LocalizeString question)
    {
        (Date day, Time hour) = GLOBAL.SavedMoment;
        return question.GetText(GLOBAL.LastSaveTime == GLOBAL.NeverSaved
            ? MenuTexts.NeverSaved
            : MenuTexts.LastSaved.GetText(day.GetShortDateLabel(), $"{hour}"));
    }

    protected override void OnEnable()
    {
        Stage.Machine.QuitAsked += Ask;
        Stage.Input.KeyPressed += Strike;
    }

    protected override void OnDisable()
    {
        Stage.Machine.QuitAsked -= Ask;
        Stage.Input.KeyPressed -= Strike;
    }

    protected override void OnUpdate() => GLOBAL.App.IsOnHold =
        GLOBAL.IsScenePlaying && (_isAsking || UISystem.Panels.Top is { IsOverStory: true });

    private void Ask()
    {
        if (GLOBAL.InMainMenu || _isAsking) Stage.Machine.Quit();
        else Ask(besides: null);
    }

    private void Strike(Key key)
    {
        bool isFree = !_isAsking && !UISystem.HasOpenPopUp; // she may be reading what she has missed
        if (key == Key.Escape && GLOBAL.IsScenePlaying && isFree) Ask(besides: SettingsButton());
    }

    private void Ask(Element? besides)
    {
        _isAsking = true;
        UISystem.GetPopUp<PopUpQuestion>().Set(WordsFor(MenuTexts.SureToQuit), Stage.Machine.Quit, Stay, Stay, besides, isRisky: true);
    }

    private void Stay() => _isAsking = false;

    private TextButton SettingsButton() => new(Stage.Kit, MenuTexts.Settings, "settings")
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
