/*
 * Turns the command line into an immutable record. Read matches the options at the front of the
 * arguments, copies the record with the new value and calls itself with the rest, until nothing is
 * left. An unknown option, or a missing or invalid value, makes the whole result null, upon which
 * the program shows the usage text and quits.
 */
using System.Globalization;
using System.Numerics;
using localization;
using time;

/// <summary>Command line options, such as <c>pelundi --size 1280x720 --data folder</c>.</summary>
internal sealed record StartOptions
{
    /// <summary>
    /// Has to be kept in step with the patterns in Read, which don't use this text.
    /// </summary>
    public const string Usage = """
        pelundi [--language LANGUAGE] [--size WIDTHxHEIGHT] [--full-screen] [--data FOLDER]
                [--capture FILE] [--place NAME] [--time HH:MM]
                [--scene NAME] [--console]
          --language     plays in indonesian or english, this time only
          --size         sets the size of the window, in pixels
          --full-screen  starts in full screen
          --data         keeps settings and saved games in this folder instead of the usual one
          --capture      saves the first playable screen as a PNG file, and quits
          --place        starts a new game at this place, such as Warteg
          --time         starts a new game at this time, such as 18:00
          --scene        starts a new game with this story scene, such as Pulang
          --console      adds a console for developers, opened with F1
        """;

    /// <summary>
    /// Null means that the option wasn't given, here as in the other nullable properties.
    /// </summary>
    public Locale? Language { get; private init; }
    public Vector2? Size { get; private init; }
    public bool IsFullScreen { get; private init; }
    public string? DataFolder { get; private init; }
    public string? Capture { get; private init; }
    public string? Place { get; private init; }
    public Time? Time { get; private init; }
    public string? Scene { get; private init; }
    public bool HasConsole { get; private init; }

    /// <summary>Parses the options. Null if one of them is invalid. If an option is repeated, the last one counts.</summary>
    public static StartOptions? Read(ReadOnlySpan<string> args) => Read(args, new StartOptions());

    /// <summary>
    /// For "--size 800x600 --console", the first call stores the size and passes on "--console",
    /// the second sets HasConsole, and the third gets an empty span and returns the record. Names
    /// and languages must match exactly, including their case.
    /// </summary>
    private static StartOptions? Read(ReadOnlySpan<string> args, StartOptions options) => args switch
    {
        [] => options,
        ["--language", "indonesian", .. var rest] => Read(rest, options with { Language = Locale.Indonesia }),
        ["--language", "english", .. var rest] => Read(rest, options with { Language = Locale.English }),
        ["--full-screen", .. var rest] => Read(rest, options with { IsFullScreen = true }),
        ["--data", { Length: > 0 } folder, .. var rest] => Read(rest, options with { DataFolder = folder }),
        ["--capture", { Length: > 0 } file, .. var rest] => Read(rest, options with { Capture = file }),
        ["--size", var size, .. var rest] when SizeOf(size) is { } pixels => Read(rest, options with { Size = pixels }),
        ["--place", { Length: > 0 } place, .. var rest] => Read(rest, options with { Place = place }),
        ["--time", var time, .. var rest] when TimeOf(time) is { } startTime => Read(rest, options with { Time = startTime }),
        ["--scene", { Length: > 0 } scene, .. var rest] => Read(rest, options with { Scene = scene }),
        ["--console", .. var rest] => Read(rest, options with { HasConsole = true }),
        _ => null,
    };

    /// <summary>
    /// Needs two digits each for hour and minute, from 00:00 to 23:59: "07:30" is valid, while
    /// "7:30" and "24:00" give null.
    /// </summary>
    private static Time? TimeOf(string text) =>
        TimeOnly.TryParseExact(text, "HH:mm", out TimeOnly time) ? new Time(time.Hour, time.Minute) : null;

    /// <summary>
    /// Needs exactly two numbers around a small x: "1280x720" gives (1280, 720), while "1280",
    /// "1280x720x2" and "0x720" give null. Signs and spaces are refused too.
    /// </summary>
    private static Vector2? SizeOf(string text) =>
        text.Split('x') is [var width, var height] && IsPixels(width, out int x) && IsPixels(height, out int y) ? new Vector2(x, y) : null;

    // Larger sizes can crash the graphics driver.
    private static bool IsPixels(string text, out int pixels) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out pixels) && pixels is > 0 and <= 8192;
}
