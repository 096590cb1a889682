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
    public string Alias => "FirstSteps";

    public IEnumerator Initialize()
    {
        GLOBAL.PersistentScene.Add("First steps").Add(new FirstStepView(Stage.Current.Kit, Stage.Current.Content.All<FirstStep>())
        {
            Order = CanvasOrders.Guide,
            TakesFocus = false,
        });
        yield break;
    }
}
