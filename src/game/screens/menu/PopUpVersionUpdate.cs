using online;
using userInterface;

namespace screens;

/// <summary>
/// Tells the player about a new version of the game and opens its web page. Players of a beta version have to leave the beta
/// first; that message can be closed only after a countdown.
/// </summary>
public sealed class PopUpVersionUpdate : NotePopUp
{
    private const float CountdownSeconds = 5;

    private readonly CountdownDisc _countdown;
    private readonly TextButton _mainButton;
    private string? _link;

    public PopUpVersionUpdate(UITheme theme) : base(theme)
    {
        _mainButton = new TextButton(theme, "", isMain: true) { Name = "openPage", Width = 440, Clicked = OpenUrl, Shortcut = Key.Enter };
        _countdown = new CountdownDisc(theme)
        {
            Anchor = Anchor.TopRight,
            X = CloseButton.X,
            Y = CloseButton.Y,
            Order = -1,
            IsVisible = false,
        };
        AddBelowMessage(_mainButton);
        Window!.Add(_countdown);
    }

    /// <summary>
    /// Shows the pop-up, or replaces its text if it is open. It has no callbacks, so callers needn't wait in a queue.
    /// </summary>
    /// <param name="version">The number of the new version.</param>
    /// <param name="isUpdate">Whether the new version is installed as usual. If not, the player has to leave the beta first.</param>
    public void Set(string version, bool isUpdate)
    {
        if (isUpdate) Fill(MenuTexts.Update.GetText(version), MenuTexts.ButtonUpdate, WebServices.Endpoints.StorePage);
        else Fill(MenuTexts.ExitBeta.GetText(version), MenuTexts.ButtonExitBeta, WebServices.Endpoints.ExitBetaPage);
        CloseButton.IsVisible = isUpdate;
        Show();
        if (!isUpdate) _countdown.Run(CountdownSeconds, then: () => CloseButton.IsVisible = true);
    }

    /// <summary>Sets the text, and the button that opens the web page. Without a page there is no button.</summary>
    private void Fill(string message, string buttonText, string? link)
    {
        MessageLabel.Text = message;
        _mainButton.Text = buttonText;
        _mainButton.IsVisible = link is not null;
        _link = link;
    }

    private void OpenUrl()
    {
        if (_link is not null) Stage.Platform.OpenPage(_link);
        Hide();
    }
}
