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
        public string Text() => json.ValueKind == JsonValueKind.String ? json.GetString()! : throw json.IsNot("a text");

        public bool Flag() =>
            json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : throw json.IsNot("true or false");

        public float Number() => json.Number<float>("a number");

        public T Number<T>(string wanted) where T : INumber<T> =>
            json.ValueKind == JsonValueKind.Number
            && T.TryParse(JsonMarshal.GetRawUtf8Value(json), CultureInfo.InvariantCulture, out T? number)
                ? number
                : throw json.IsNot(wanted);

        public Vector2 Point() =>
            json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == 2
                ? new Vector2(json[0].Number(), json[1].Number())
                : throw json.IsNot("two numbers in [ ]");

        /// <summary>Reads a rectangle: the corner, then the size.</summary>
        public Rect Area() =>
            json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == 4
                ? new Rect(json[0].Number(), json[1].Number(), json[2].Number(), json[3].Number())
                : throw json.IsNot("four numbers in [ ]");

        public JsonElement.ArrayEnumerator Items() =>
            json.ValueKind == JsonValueKind.Array ? json.EnumerateArray() : throw json.IsNot("a list in [ ]");

        public JsonElement.ObjectEnumerator Fields() =>
            json.ValueKind == JsonValueKind.Object ? json.EnumerateObject() : throw json.IsNot("names and values in { }");

        private FormatException IsNot(string wanted)
        {
            string given = json.GetRawText();
            return new FormatException($"needs {wanted}, not {(given.Length > 40 ? given[..40] + "..." : given)}");
        }
    }

    /// <summary>Parses an enum member by its name. For flags, several are allowed: "Mon, Tue" or "Mon Tue".</summary>
    public static object ParseEnum(string text, Type type)
    {
        string[] words = type.IsDefined(typeof(FlagsAttribute), inherit: false)
            ? text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries)
            : [text];
        string[] known = Enum.GetNames(type);
        return words.All(known.Contains)
            ? Enum.Parse(type, string.Join(',', words))
            : throw new FormatException($"must be one of {string.Join(", ", known)}, not \"{text}\"");
    }
}
