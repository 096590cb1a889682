using core;
using userInterface;

namespace screens;

/// <summary>
/// Asks her before the program ends, while a game is running: what she has not saved goes with it. To close the window
/// once more is an answer, too, also where the question cannot be seen. Escape asks the same in the middle of a scene, where
/// there is no other way out.
/// </summary>
public sealed class Farewell : Component
{
    private bool _isAsking;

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

    private void Ask()
    {
        if (GLOBAL.InMainMenu || _isAsking) Stage.Machine.Quit();
        else AskQuestionRequest.Raise(MenuTexts.SureToQuit, OnAnswer, isRisky: true);
        _isAsking = true;
    }

    private void Strike(Key key)
    {
        if (key == Key.Escape && GLOBAL.IsScenePlaying && !_isAsking) Ask();
    }

    private void OnAnswer(bool isSure)
    {
        _isAsking = false;
        if (isSure) Stage.Machine.Quit();
    }
}
