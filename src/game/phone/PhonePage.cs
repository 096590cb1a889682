using core;
using player;
using time;
using userInterface;

namespace phone;

/// <summary>
/// A page of her phone. The arrow and Escape lead back to where she has come from, the X to the village. A new one gets its
/// button in the <c>GamePlayMenu</c>, and is added to the <c>ViewTemplates</c>: until then that button does nothing.
/// </summary>
public abstract class PhonePage : ContentView
{
    private const float HeadSide = 84;

    private readonly PhoneFrame _phone;
    private readonly Label _title;
    private readonly Image _head = new() { Width = HeadSide, Height = HeadSide, IsVisible = false };

    protected PhonePage(Kit kit, string title)
    {
        _title = new Label(title, kit.Text("greeting"));
        _phone = new PhoneFrame(kit) { Name = "phoneFrame", Anchor = Anchor.Middle, HomeClicked = UISystem.Panels.Pop };
        _phone.Add(Heading(kit));
        _phone.Add(new CloseButton(kit, static () => SystemLocator.UISystem.ReturnToHud())
        {
            Name = "close",
            X = 24,
            Y = -8,
            Shortcut = null,
        });
        Children = [kit.Shade(), _phone];
    }

    /// <summary>What the page shows.</summary>
    protected IReadOnlyList<Element> Content { init => _phone.Page.Children = value; }

    /// <summary>The flower below the page leads to the buttons of the phone. It makes room where the page needs it.</summary>
    protected bool HasHomeButton { set => _phone.HasHomeButton = value; }

    public override void Show()
    {
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _phone.Date = Date.Now.GetShortDateLabel();
        base.Show();
    }

    /// <summary>Says whose page it is, with his head if it is about somebody.</summary>
    protected void SetTitle(string title, Picture? head = null)
    {
        _title.Text = title;
        _head.Piece = head is null ? null : new Piece(head);
        _head.IsVisible = head is not null;
    }

    protected virtual void GoBack() => UISystem.Panels.Pop();

    private Row Heading(Kit kit) => new()
    {
        X = 52,
        Y = 100,
        Height = HeadSide,
        Spacing = 18,
        Align = Anchor.Left,
        Children =
        [
            new UIButton { Name = "back", Look = kit.IconLook("back"), Sound = ButtonSound.Close, Shortcut = Key.Escape, Clicked = GoBack },
            _head,
            _title,
        ],
    };
}
