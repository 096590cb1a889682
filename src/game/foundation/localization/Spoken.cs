using System.Runtime.CompilerServices;

namespace localization;

/// <summary>
/// On the screen a text is a plain string. Here stands how each of them is said, for as long as anybody holds it: so whatever is
/// written down anywhere can be said anew when she changes the language.
/// </summary>
public static class Spoken
{
    private static readonly ConditionalWeakTable<string, Func<string>> s_texts = [];

    /// <summary>The same text in the language of now. One that nobody has worded stays as it is.</summary>
    public static string Anew(string text) => s_texts.TryGetValue(text, out Func<string>? say) ? Remember(say(), say) : text;

    /// <summary>Remembers how to say a text that was put together from others, and returns it.</summary>
    public static string Remember(string text, Func<string> anew)
    {
        if (!IsKnown(text)) s_texts.TryAdd(text, anew);
        return text;
    }

    /// <summary>What becomes of a text in the one language becomes of it in the other, too, when it is said anew.</summary>
    public static string Alter(string text, Func<string, string> alter)
    {
        string altered = alter(text);
        return altered != text && IsKnown(text) ? Remember(altered, () => alter(Anew(text))) : altered;
    }

    // What these two take along is allocated only for a text that comes for the first time: labels may be told theirs every frame.

    internal static void Remember(string text, Wording wording)
    {
        if (!IsKnown(text)) Add(text, wording);
    }

    internal static void Remember(string text, LocalizeString source, ReadOnlySpan<string> args)
    {
        if (!IsKnown(text)) Add(text, source, [.. args]);
    }

    private static bool IsKnown(string text) => text.Length == 0 || s_texts.TryGetValue(text, out _);

    private static void Add(string text, Wording wording) => s_texts.TryAdd(text, () => wording);

    private static void Add(string text, LocalizeString source, string[] args) =>
        s_texts.TryAdd(text, () => source.GetText([.. args.Select(Anew)]));
}
