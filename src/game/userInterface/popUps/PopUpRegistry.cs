namespace userInterface;

/// <summary>Creates the pop-ups when they are first needed. There is one instance of each class.</summary>
public sealed class PopUpRegistry(UITheme theme, Scene scene, IReadOnlyDictionary<Type, Func<UITheme, PopUpView>> factories)
{
    private readonly Dictionary<Type, PopUpView> _popUps = [];

    /// <summary>Whether a pop-up waits for the player's answer.</summary>
    public bool WaitsForAnswer
    {
        get
        {
            // Not by LINQ, which would allocate memory in every frame.
            foreach (PopUpView popUp in _popUps.Values)
            {
                if (popUp.WaitsForAnswer) return true;
            }
            return false;
        }
    }

    /// <summary>Closes all pop-ups without an answer, including those that wait in a queue or are opened by the callbacks.</summary>
    public void CloseAll()
    {
        while (_popUps.Values.FirstOrDefault(static popUp => popUp.IsOpen) is { } openPopUp)
        {
            Action hide = openPopUp.Hide;
            hide.RaiseSafely(theme.Stage.Log); // the other pop-ups close even if a callback fails
        }
    }

    public T Get<T>() where T : PopUpView
    {
        if (!_popUps.TryGetValue(typeof(T), out PopUpView? popUp)) _popUps[typeof(T)] = popUp = CreatePopUp(typeof(T));
        return (T)popUp;
    }

    private PopUpView CreatePopUp(Type type)
    {
        if (!factories.TryGetValue(type, out Func<UITheme, PopUpView>? createView))
        {
            throw new InvalidOperationException($"No factory is registered for the pop-up {type.Name}.");
        }

        PopUpView popUp = createView(theme);
        popUp.AddTo(scene);
        return popUp;
    }
}
