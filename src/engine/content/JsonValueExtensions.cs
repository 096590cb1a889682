/*
 * Checks the kind of a JSON element before reading it, so that a mismatch becomes a message for
 * the author. The readers for ContentValues build on each other: Point and Area read their
 * elements with Number, and Fields relies on RequireObject. UnexpectedValue words their errors.
 * ParseEnum works on plain text instead, because enum names also come from dictionary keys and
 * scripts.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace engine;

/// <summary>
/// Reads plain values from JSON. Any other value throws a <see cref="FormatException"/> with a message for the author.
/// </summary>
internal static class JsonValueExtensions
{
    extension(JsonElement json)
    {
        public string Text() => json.ValueKind == JsonValueKind.String ? json.GetString()! : throw json.UnexpectedValue("a text");

        public bool Flag() =>
            json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : throw json.UnexpectedValue("true or false");

        public float Number() => json.Number<float>("a number");

        // Parses the raw characters of the number, so T sets the limits: 1.5 is refused for an
        // int, and 3000000000 for an int but not for a long.
        public T Number<T>(string expected) where T : INumber<T> =>
            json.ValueKind == JsonValueKind.Number
            && T.TryParse(JsonMarshal.GetRawUtf8Value(json), CultureInfo.InvariantCulture, out T? number)
                ? number
                : throw json.UnexpectedValue(expected);

        // A wrong length reports the whole list, a wrong element only itself: [1, "a"] gives:
        // needs a number, not "a".
        public Vector2 Point() =>
            json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == 2
                ? new Vector2(json[0].Number(), json[1].Number())
                : throw json.UnexpectedValue("two numbers in [ ]");

        /// <summary>Reads a rectangle: the corner, then the size.</summary>
        public Rect Area() =>
            json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == 4
                ? new Rect(json[0].Number(), json[1].Number(), json[2].Number(), json[3].Number())
                : throw json.UnexpectedValue("four numbers in [ ]");

        public JsonElement.ArrayEnumerator Items() =>
            json.ValueKind == JsonValueKind.Array ? json.EnumerateArray() : throw json.UnexpectedValue("a list in [ ]");

        public JsonElement.ObjectEnumerator Fields()
        {
            // EnumerateObject alone would throw an InvalidOperationException here, not a
            // FormatException.
            json.RequireObject();
            return json.EnumerateObject();
        }

        public void RequireObject()
        {
            if (json.ValueKind != JsonValueKind.Object) throw json.UnexpectedValue("names and values in { }");
        }

        // Returns the exception instead of throwing it, so that callers can use it in a throw
        // expression.
        private FormatException UnexpectedValue(string expected)
        {
            const int maxLength = 40;
            string actual = json.GetRawText();
            // Keeps the message short when the value is a long list or object: 40 characters, then
            // the dots.
            if (actual.Length > maxLength) actual = actual[..maxLength] + "...";
            return new FormatException($"needs {expected}, not {actual}");
        }
    }

    /// <summary>Parses an enum member by its name. For flags, several are allowed: "Mon, Tue" or "Mon Tue".</summary>
    public static object ParseEnum(string text, Type type)
    {
        // Without the Flags attribute the text stays whole, so "Mon, Tue" fails as a single
        // unknown name.
        string[] names = type.IsDefined(typeof(FlagsAttribute), inherit: false)
            ? text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries)
            : [text];
        string[] validNames = Enum.GetNames(type);
        // Enum.Parse would also take numbers such as "3", so each name must first match a declared
        // one, including its case. The length check is needed because All is true for an empty
        // list, as from the text ",".
        return names.Length > 0 && names.All(validNames.Contains)
            ? Enum.Parse(type, string.Join(',', names))
            : throw new FormatException($"must be one of {string.Join(", ", validNames)}, not \"{text}\"");
    }
}
