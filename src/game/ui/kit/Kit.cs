using System.Globalization;
using System.Text.Json;
using localization;

namespace userInterface;

/// <summary>
/// What all screens are built from: paper panels, buttons, texts. Each widget in this folder takes the kit and dresses
/// one of the engine's. How the pictures stretch and how large the texts are is written in <c>content/ui/kit.json</c>.
/// </summary>
public sealed class Kit
{
    private const string TableName = "ui/kit.json";

    // How much a button without pictures of its own grows under the pointer, and shrinks when it is pressed.
    private const float HoverScale = 1.04f;
    private const float IconHoverScale = 1.1f;
    private const float PressedScale = 0.95f;
    private const float Sink = 8;

    /// <summary>How much is left of the pictures on a button that is off.</summary>
    internal const float OffOpacity = 0.4f;

    private static readonly NumberFormatInfo Indonesian = new() { NumberGroupSeparator = "." };

    private readonly KitTable _table;

    public Kit(Stage stage)
    {
        Stage = stage;
        _table = Read(Path.Combine(stage.Machine.ContentFolder, TableName));
        for (int i = 0; i < _table.Sprites.Length; i++) stage.Texts.SetSprite(i, stage.Pictures.Get(_table.Sprites[i]));
        stage.Canvases.FocusRing = Piece("slot-ring");
    }

    /// <summary>Of a button that has no ground of its own, but what stands on it.</summary>
    public static ButtonLook BareLook { get; } = new() { HoverScale = HoverScale, PressedScale = PressedScale };

    /// <summary>Of one that fills its place on a shelf. Farther out the next shelf, or the edge of the list, would cut the ring.</summary>
    public static ButtonLook ShelfLook { get; } = BareLook with { RingGap = -5 };

    public Stage Stage { get; }

    /// <summary>As her language writes it: 1.250 in Indonesian, 1,250 in English.</summary>
    public static string Number(int number)
    {
        NumberFormatInfo format = Localization.CurrentLocale == Locale.English ? NumberFormatInfo.InvariantInfo : Indonesian;
        return Spoken.Remember(number.ToString("#,0", format), () => Number(number));
    }

    /// <summary>What something adds, or takes.</summary>
    public static string Signed(int number) => number < 0 ? $"–{-number}" : $"+{number}";

    /// <summary>A picture of <c>content/ui</c> that knows how to stretch.</summary>
    public Piece Piece(string name) => Piece(name, Use(name));

    public Piece Icon(string name) => Stage.Pictures.Get("icons/" + name);

    /// <summary>All states of a button.</summary>
    public ButtonLook Look(string name)
    {
        PieceUse use = Use(name);
        Piece? In(string state) => use.States.Contains(state) ? Piece($"{name}-{state}", use) : null;
        return new ButtonLook(Piece(name, use))
        {
            Hover = In("hover"),
            Pressed = In("pressed"),
            Disabled = In("disabled"),
            HoverScale = use.States.Contains("hover") ? 1 : HoverScale,
            PressedScale = use.States.Contains("pressed") ? 1 : PressedScale,
            Sink = use.States.Contains("pressed") ? Sink : 0,
        };
    }

    /// <summary>Of a button that is nothing but this icon.</summary>
    public ButtonLook IconLook(string icon) => new(Icon(icon)) { HoverScale = IconHoverScale, PressedScale = PressedScale };

    /// <summary>What is kept free around the words on a piece.</summary>
    public Edges Inside(string name) => Use(name).Inside;

    /// <summary>Where a picture lies on a piece.</summary>
    public Rect IconPlace(string name) => Use(name).Icon;

    /// <summary>An icon in its place on a piece that keeps its inside free.</summary>
    public Image IconOn(string piece, string icon) => PictureOn(piece, Icon(icon).Picture);

    /// <inheritdoc cref="IconOn"/>
    public Image PictureOn(string piece, Picture picture)
    {
        PieceUse use = Use(piece);
        return new Image(picture)
        {
            Anchor = Anchor.TopLeft,
            X = use.Icon.X - use.Inside.Left,
            Y = use.Icon.Y - use.Inside.Top,
            Width = use.Icon.Width,
            Height = use.Icon.Height,
        };
    }

    public TextStyle Text(string name) => Find(_table.Texts, name, new TextStyle("PelundiRounded-SemiBold", 32, engine.Color.Black));
    public Color Color(string name) => Find(_table.Colors, name, engine.Color.Black);

    /// <summary>Lies between a window and the world.</summary>
    public Backdrop Shade() => new(Color("shade"));

    /// <summary>Fills the whole screen with a picture, whatever shape the window has.</summary>
    public Image Sky(string picture) =>
        new(new Piece(Stage.Pictures.Get(picture), Margins: 1)) { Width = Length.Fill, Height = Length.Fill };

    private PieceUse Use(string name) => _table.Pieces.GetValueOrDefault(name) ?? new PieceUse();

    private Piece Piece(string name, PieceUse use) => new(Stage.Pictures.Get("ui/" + name), use.Margins, use.Repeats);

    private T Find<T>(Dictionary<string, T> all, string name, T standIn)
    {
        if (all.TryGetValue(name, out T? found)) return found;
        Stage.Log.Error($"{TableName} does not say what '{name}' looks like.");
        return standIn;
    }

    private KitTable Read(string file)
    {
        try
        {
            return KitTable.Read(File.ReadAllText(file));
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Stage.Log.Error($"{TableName} cannot be read: {error.Message}");
            return new KitTable();
        }
    }
}
