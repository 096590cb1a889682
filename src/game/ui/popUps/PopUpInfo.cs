namespace userInterface;

/// <summary>Tells her something.</summary>
public sealed class PopUpInfo : NotePopUp
{
    public PopUpInfo(Kit kit) : base(kit) =>
        Offer(new TextButton(kit, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = Hide, Shortcut = Key.Enter });

    /// <param name="text">What she reads.</param>
    /// <param name="close">Runs when she has closed it.</param>
    public PopUpInfo Set(string text, Action? close = null)
    {
        Serve(() => Words.Text = text, close);
        return this;
    }
}
