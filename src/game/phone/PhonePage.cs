using core;
using player;
using time;
using userInterface;

namespace phone;

/// <summary>
/// Base class of the apps that are shown upright in the phone's frame; the others fill the screen. The arrow and Escape go back to
/// the previous page or panel, the X to the village. A new app needs a button in <c>GamePlayMenu</c> and an entry in
/// <c>ViewFactories</c>; without the entry, the button does nothing.
/// </summary>
public abstract class PhonePage : ContentView
{
    private const float HeadSize = 84;

    private readonly PhoneFrame _phone;
    private readonly Label _title;
    private readonly Image _head = new() { Width = HeadSize, Height = HeadSize, IsVisible = false };

    protected PhonePage(UITheme theme, string title)
    {
        _title = new Label(title, theme.Style("greeting"));
        _phone = new PhoneFrame(theme) { Name = "phoneFrame", Anchor = Anchor.Center, HomeClicked = UISystem.Panels.Pop };
        _phone.Add(CreateHeading(theme));
        _phone.Add(new CloseButton(theme, static () => SystemLocator.UISystem.ReturnToHud())
        {
            Name = "close",
            X = 24,
            Y = -8,
            Shortcut = null,
        });
        Children = [theme.CreateBackdrop(), _phone];
    }

    /// <summary>The elements on the page.</summary>
    protected IReadOnlyList<Element> Content { init => _phone.Page.Children = value; }

    /// <summary>
    /// Whether the home button is visible. It leads back to the home screen, but takes up space at the lower edge.
    /// </summary>
    protected bool HasHomeButton { set => _phone.HasHomeButton = value; }

    public override void Show()
    {
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _phone.Date = Date.Now.GetShortDateLabel();
        base.Show();
    }

    /// <summary>Sets the title. On a page about a villager, his portrait is shown before it.</summary>
    protected void SetTitle(string title, Picture? head = null)
    {
        _title.Text = title;
        _head.Source = head is null ? null : new UIPicture(head);
        _head.IsVisible = head is not null;
    }

    /// <summary>Called for the arrow and Escape. Apps with several pages override it to return to their first page.</summary>
    protected virtual void GoBack() => UISystem.Panels.Pop();

    private Row CreateHeading(UITheme theme) => new()
    {
        X = 52,
        Y = 100,
        Height = HeadSize,
        Spacing = 18,
        Align = Anchor.Left,
        Children =
        [
            new UIButton
            {
                Name = "back",
                Look = theme.IconLook("back"),
                Sound = ButtonSound.Close,
                Shortcut = Key.Escape,
                Clicked = GoBack,
            },
            _head,
            _title,
        ],
    };
}
