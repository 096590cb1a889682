using online;
using userInterface;

namespace screens;

/// <summary>
/// Tells her that there is a newer version of the game, and leads to the page where she gets it. Whoever has tried out an
/// unfinished one has to leave that test first; she can close this only when she has had time to read it.
/// </summary>
public sealed class PopUpVersionUpdate : NotePopUp
{
    private const float CountdownSeconds = 5;

    private readonly CountdownDisc _countdown;
    private readonly TextButton _mainButton;
    private string? _link;

    public PopUpVersionUpdate(Kit kit) : base(kit)
    {
        _mainButton = new TextButton(kit, "", isMain: true) { Name = "openPage", Width = 440, Clicked = OpenUrl, Shortcut = Key.Enter };
        _countdown = new CountdownDisc(kit)
        {
            Anchor = Anchor.TopRight,
            X = CloseButton.X,
            Y = CloseButton.Y,
            Order = -1,
            IsVisible = false,
        };
        Offer(_mainButton);
        Window!.Add(_countdown);
    }

    /// <summary>Nobody waits for an answer to it: what is newer takes the place of what it said before.</summary>
    /// <param name="text">The new version.</param>
    /// <param name="isUpdate">Whether she gets it as usual, and has no test to leave.</param>
    public void Set(string text, bool isUpdate)
    {
        _mainButton.Text = isUpdate ? MenuTexts.ButtonUpdate : MenuTexts.ButtonExitBeta;
        Words.Text = (isUpdate ? MenuTexts.Update : MenuTexts.ExitBeta).GetText(text);
        _link = isUpdate ? WebServices.Endpoints.StorePage : WebServices.Endpoints.ExitBetaPage;
        _mainButton.IsVisible = _link is not null;
        CloseButton.IsVisible = isUpdate;
        Show();
        if (!isUpdate) _countdown.Run(CountdownSeconds, then: () => CloseButton.IsVisible = true);
    }

    private void OpenUrl()
    {
        if (_link is not null) Stage.Machine.OpenPage(_link);
        Hide();
    }
}
