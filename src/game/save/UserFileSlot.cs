using System.Globalization;
using actor;
using core;
using online;
using player;
using time;
using userInterface;

namespace save;

/// <summary>
/// Button for a save slot. Shows the name, the player and the time of the save, or that the slot is empty. With
/// <c>deactivatedWhenNotFound</c>, an empty slot is hidden.
/// </summary>
public sealed class UserFileSlot(UITheme theme, UserFileType type, bool deactivatedWhenNotFound) : UIButton
{
    private const float PictureWidth = 96;

    public UserFileType SlotType => type;

    private string SlotLabel => type switch
    {
        UserFileType.None => "",
        // Without a server, the online slots are further local ones.
        > UserFileType.Local_2 when !WebServices.Endpoints.IsLocal => MenuTexts.OnlineSave.GetText($"{type - UserFileType.Net_0 + 1}"),
        _ => MenuTexts.LocalSave.GetText($"{type - UserFileType.Local_0 + 1}"),
    };

    /// <summary>Shows the current state of the slot.</summary>
    /// <param name="onClick">Called with the slot when it is tapped.</param>
    public void UpdateView(Action<UserFileType>? onClick)
    {
        Clicked = () => onClick?.Invoke(type);
        if (UserFileService.Slots.GetValueOrDefault(type) is { isEmpty: false } file) Show(file);
        else ShowEmpty();
    }

    protected override void OnClick()
    {
        base.OnClick();
        if (IsUsable) this.Shake(); // the tap had no effect, or the panel would have closed
    }

    private void Show(UserFile file)
    {
        TextStyle smallStyle = theme.Style("small");
        string dayText = file is { HasDefaultName: false, Day: { } day } ? DefaultSaveName.GetDayText(day) : "";
        IsVisible = true;
        Look = theme.Look("button-second");
        Padding = new Edges(24, 0, 32, 12);
        SetContent(
            new Image(GLOBAL.PersonPictures.Icon(PersonPictures.Player)) { Width = 92, Height = 92 },
            NewLabel("fileName", file.fileName, theme.Style("longAnswer")),
            NewRow(
                NewLabel("playerName", file.playerName, smallStyle),
                new Row
                {
                    Spacing = 24,
                    Children =
                    [
                        NewLabel("day", dayText, smallStyle),
                        NewLabel("lastSaveTime", FormatSaveTime(file.timeLastSave), smallStyle with { Color = theme.Color("second") }),
                    ],
                }));
    }

    /// <summary>For example "12 Mar 2026, 20:15", since "03/12" is ambiguous.</summary>
    private static string? FormatSaveTime(string? saved) =>
        DateTime.TryParse(saved, CultureInfo.InvariantCulture, out DateTime time)
            ? $"{time.Day} {((Month)(time.Month - 1)).GetMonthLabel()[..3]} {time.Year}, {time:HH:mm}"
            : saved;

    private void ShowEmpty()
    {
        IsVisible = !deactivatedWhenNotFound;
        Look = theme.Look("button-empty");
        Padding = new Edges(24, 8, 32, 0);
        SetContent(
            new Image(theme.Icon("gardening")) { Width = 72, Height = 72 },
            NewLabel("fileName", MenuTexts.Empty, theme.Style("name") with { Color = theme.Color("second") }));
    }

    private void SetContent(Image picture, Label name, params ReadOnlySpan<Element> below) => Children =
    [
        new Row
        {
            Width = Length.Fill,
            Spacing = 20,
            Align = Anchor.Left,
            Children =
            [
                new Element { Width = PictureWidth, Align = Anchor.Center, Children = [picture] },
                new Column { Width = Length.Fill, Children = [NewRow(name, new Tag(theme, SlotLabel)), .. below] },
            ],
        },
    ];

    /// <summary>Puts the second element to the right. The first one fills the rest of the row.</summary>
    private static Row NewRow(Label first, Element second)
    {
        first.Width = Length.Fill;
        return new Row { Width = Length.Fill, Spacing = 16, Align = Anchor.Left, Children = [first, second] };
    }

    // Literal, since the player has typed some of these texts.
    private static Label NewLabel(string name, string? text, TextStyle style) =>
        new(text ?? "", style) { Name = name, IsLiteral = true, MaxLines = 1 };
}
