using System.Collections;
using core;
using userInterface;

namespace tutorial;

/// <summary>
/// Shows her what comes next while she walks about on her first days, and locks nothing. The front door of this folder. What she
/// learns in the middle of a scene stands in <c>cutscenes/lessons</c>.
/// </summary>
public sealed class FirstSteps : IGameSystem
{
    private FirstStepView _view = null!;

    /// <summary>One of their banners hangs over the village, or would if nothing else lay there.</summary>
    public bool IsTelling => _view.Children.Count > 0;

    /// <summary>She has somewhere to go, and should see nothing else on her way.</summary>
    public bool IsLeading => _view.FindNext() is not null;

    public string Alias => "FirstSteps";

    public IEnumerator Initialize()
    {
        _view = GLOBAL.PersistentScene.Add("First steps").Add(new FirstStepView(Stage.Current.Kit, Stage.Current.Content.All<FirstStep>())
        {
            Order = CanvasOrders.Guide,
            TakesFocus = false,
        });
        yield break;
    }
}
