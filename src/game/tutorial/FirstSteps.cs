using System.Collections;
using core;
using userInterface;

namespace tutorial;

/// <summary>
/// Tutorial of the first days. It shows the player what to do next, and locks nothing. Tutorials within cutscenes are in
/// <c>cutscene/tutorials</c>.
/// </summary>
public sealed class FirstSteps : IGameSystem
{
    private FirstStepView _view = null!;

    /// <summary>Whether the current step has a banner, even if the banner is hidden for the moment.</summary>
    public bool HasBanner => _view.Children.Count > 0;

    /// <summary>Whether the player is being guided to a step, and should not be distracted.</summary>
    public bool IsGuiding => _view.FindNext() is not null;

    public string Alias => "FirstSteps";

    public IEnumerator Initialize()
    {
        _view = GLOBAL.PersistentScene.Add("First steps").Add(new FirstStepView(Stage.Current.Theme, Stage.Current.Content.All<FirstStep>())
        {
            Order = CanvasOrders.Guide,
            TakesFocus = false,
        });
        yield break;
    }
}
