/*
 * Turns the JSON text of the theme into lookup tables that UITheme queries by name. Read
 * deserializes with shared options, whose nested converters parse colours, edges and icon squares
 * from compact strings and arrays. Malformed values end in a JsonException, which UITheme catches
 * to continue with an empty table. Sections absent from the JSON stay empty, not null.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace userInterface;

/// <summary>The contents of <c>kit.json</c>: text styles, colours, and how to use each picture of the UI theme.</summary>
public sealed record UIThemeTable
{
    /// <summary>
    /// Copied from Strict, which is read-only itself. Strict rejects unknown and duplicate
    /// properties, so a misspelt key fails the whole read.
    /// </summary>
    private static readonly JsonSerializerOptions s_jsonOptions = new(JsonSerializerOptions.Strict)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        Converters = { new HexColor(), new FourEdges(), new Square() },
    };

    /// <summary>
    /// A name missing here yields a default UIPictureData without a log entry, unlike a missing
    /// text style or colour.
    /// </summary>
    public Dictionary<string, UIPictureData> Pieces { get; init; } = [];
    public Dictionary<string, TextStyle> Texts { get; init; } = [];
    public Dictionary<string, Color> Colors { get; init; } = [];

    /// <summary>Icons that texts can contain. Their index in this list is their number in the text.</summary>
    public string[] Sprites { get; init; } = [];

    /// <summary>
    /// Deserialize returns null only for the JSON literal null; blank text already throws a
    /// JsonException.
    /// </summary>
    public static UIThemeTable Read(string json) =>
        JsonSerializer.Deserialize<UIThemeTable>(json, s_jsonOptions) ?? throw new JsonException("The file is empty.");

    private sealed class HexColor : JsonConverter<Color>
    {
        public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Color.TryHex(reader.GetString(), out Color color)
                ? color
                : throw new JsonException($"'{reader.GetString()}' is not a color like #F4B440.");

        public override void Write(Utf8JsonWriter writer, Color color, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    private sealed class FourEdges : JsonConverter<Edges>
    {
        public override Edges Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader, options) is [float left, float top, float right, float bottom]
                ? new Edges(left, top, right, bottom)
                : throw new JsonException("Needs four numbers: left, top, right, bottom.");

        public override void Write(Utf8JsonWriter writer, Edges edges, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    private sealed class Square : JsonConverter<Rect>
    {
        /// <summary>
        /// The third number serves as both width and height: [10, 12, 64] becomes a 64 x 64 Rect at
        /// 10, 12.
        /// </summary>
        public override Rect Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader, options) is [float x, float y, float side]
                ? new Rect(x, y, side, side)
                : throw new JsonException("Needs three numbers: x, y, side.");

        public override void Write(Utf8JsonWriter writer, Rect square, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
