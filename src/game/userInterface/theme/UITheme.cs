using System.Globalization;
using System.Text.Json;
using localization;
using tovarine.util;

namespace userInterface;

/// <summary>
/// The UI theme: pictures, button looks, text styles and colours for all screens. The widgets in this folder are widgets of the engine
/// that use them. Text styles, colours and how pictures stretch are defined in <c>content/ui/kit.json</c>.
/// </summary>
public sealed class UITheme
{
    private const string TableName = "ui/kit.json";

    // Scales of hovered and of pressed buttons, if they have no picture of their own for that state. A mere icon grows more than a
    // button with a background.
    private const float HoverScale = 1.04f, IconHoverScale = 1.1f;
    private const float PressedScale = 0.95f;
    // How far the content of a button moves down together with its pressed picture, in canvas units.
    private const float PressedOffset = 8;

    /// <summary>Opacity of the icons on a disabled button.</summary>
    internal const float DisabledOpacity = 0.4f;

    private static readonly NumberFormatInfo s_indonesian = new() { NumberGroupSeparator = "." };

    private readonly UIThemeTable _table;

    public UITheme(Stage stage)
    {
        Stage = stage;
        _table = Read(Path.Combine(stage.Platform.ContentFolder, TableName));
        for (int i = 0; i < _table.Sprites.Length; i++) stage.TextResources.SetSprite(i, stage.Pictures.Get(_table.Sprites[i]));
        stage.Canvases.FocusRing = Picture("slot-ring");
    }

    /// <summary>Look of a button without a background.</summary>
    public static ButtonLook BareLook { get; } = new() { HoverScale = HoverScale, PressedScale = PressedScale };

    /// <summary>
    /// Look of a button that fills its shelf in a shop. The focus ring lies inside, or the next shelf would cut it.
    /// </summary>
    public static ButtonLook ShelfLook { get; } = BareLook with { FocusRingGap = -5 };

    public Stage Stage { get; }

    /// <summary>Formats a number for the current language: 1.250 in Indonesian, 1,250 in English.</summary>
    public static string FormatNumber(int number)
    {
        NumberFormatInfo format = Localization.CurrentLocale == Locale.English ? NumberFormatInfo.InvariantInfo : s_indonesian;
        return TranslationTracker.Track(number.ToString("#,0", format), () => FormatNumber(number));
    }

    /// <summary>
    /// Formats the amount by which a number changes: +5 or –5. Its minus sign is as wide as the plus, unlike the hyphen of
    /// <see cref="TextFormat.Signed"/>.
    /// </summary>
    public static string FormatChange(int number) => number < 0 ? $"–{-number}" : $"+{number}";

    /// <summary>A picture of <c>content/ui</c>, with the margins for stretching it.</summary>
    public UIPicture Picture(string name) => Picture(name, GetPictureData(name));

    public UIPicture Icon(string name) => Stage.Pictures.Get("icons/" + name);

    /// <summary>Look of a button in all its states.</summary>
    public ButtonLook Look(string name)
    {
        UIPictureData data = GetPictureData(name);
        UIPicture? GetStatePicture(string state) => data.States.Contains(state) ? Picture($"{name}-{state}", data) : null;
        return new ButtonLook(Picture(name, data))
        {
            Hover = GetStatePicture("hover"),
            Pressed = GetStatePicture("pressed"),
            Disabled = GetStatePicture("disabled"),
            HoverScale = data.States.Contains("hover") ? 1 : HoverScale,
            PressedScale = data.States.Contains("pressed") ? 1 : PressedScale,
            PressedOffset = data.States.Contains("pressed") ? PressedOffset : 0,
        };
    }

    /// <summary>Look of a button that consists of an icon only.</summary>
    public ButtonLook IconLook(string icon) => new(Icon(icon)) { HoverScale = IconHoverScale, PressedScale = PressedScale };

    /// <summary>Padding between the edges of a picture and the content on it.</summary>
    public Edges GetPadding(string name) => GetPictureData(name).Inside;

    /// <summary>Position and size of the icon on a picture.</summary>
    public Rect GetIconBounds(string name) => GetPictureData(name).Icon;

    /// <summary>Creates an icon at its position on a background picture with padding.</summary>
    public Image CreateIconOn(string background, string icon) => CreatePictureOn(background, Icon(icon).Picture);

    /// <summary>Creates a picture in the place of the icon on a background picture with padding.</summary>
    public Image CreatePictureOn(string background, Picture picture)
    {
        UIPictureData data = GetPictureData(background);
        return new Image(picture)
        {
            Anchor = Anchor.TopLeft,
            X = data.Icon.X - data.Inside.Left,
            Y = data.Icon.Y - data.Inside.Top,
            Width = data.Icon.Width,
            Height = data.Icon.Height,
        };
    }

    /// <summary>A text style from <c>content/ui/kit.json</c>, such as "small".</summary>
    public TextStyle Style(string name) => Find(_table.Texts, name, new TextStyle("PelundiRounded-SemiBold", 32, engine.Color.Black));
    /// <summary>A colour from <c>content/ui/kit.json</c>, such as "ink".</summary>
    public Color Color(string name) => Find(_table.Colors, name, engine.Color.Black);

    /// <summary>Creates the dark layer between a panel and the village.</summary>
    public Backdrop CreateBackdrop() => new(Color("shade"));

    /// <summary>Creates a background that fills the screen in any aspect ratio.</summary>
    public Image CreateScreenBackground(string picture)
    {
        var stretched = new UIPicture(Stage.Pictures.Get(picture), Margins: 1); // without margins, it would keep its proportions
        return new Image(stretched) { Width = Length.Fill, Height = Length.Fill };
    }

    private UIPictureData GetPictureData(string name) => _table.Pieces.GetValueOrDefault(name) ?? new UIPictureData();

    private UIPicture Picture(string name, UIPictureData data) => new(Stage.Pictures.Get("ui/" + name), data.Margins, data.Repeats);

    private T Find<T>(Dictionary<string, T> entries, string name, T fallback)
    {
        if (entries.TryGetValue(name, out T? found)) return found;
        Stage.Log.Error($"{TableName} has no entry '{name}'.");
        return fallback;
    }

    private UIThemeTable Read(string file)
    {
        try
        {
            return UIThemeTable.Read(File.ReadAllText(file));
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Stage.Log.Error($"{TableName} cannot be read: {error.Message}");
            return new UIThemeTable();
        }
    }
}
