using tovarine.util;

namespace userInterface;

/// <summary>What all buttons of the kit can do: sound when they are clicked, then open or close a panel, then do what they were given to do.</summary>
public class UIButton : Button
{
    public ButtonSound Sound { get; init; } = ButtonSound.Success;
    public ButtonType Type { get; init; }

    /// <summary>The panel that it opens or goes back to.</summary>
    public TypeOf<ContentView> TargetType { get; init; }

    /// <summary>Does what a click does.</summary>
    public void Click() => OnClick();

    protected override void OnClick()
    {
        TurnPage();
        base.OnClick();
    }

    private void TurnPage()
    {
        Type? target = TargetType.ToType();
        switch (Type)
        {
            case ButtonType.Pop: UISystem.Panels.Pop(); break;
            case ButtonType.PopPass when target is not null: UISystem.Panels.PopTo(target); break;
            case ButtonType.Push when target is not null: UISystem.Panels.Push(target); break;
        }
    }
}
