using System.Runtime.CompilerServices;

namespace localization;

/// <summary>
/// Remembers how each localized string was created, for as long as the string exists. So any text on the screen can be translated
/// when the player changes the language.
/// </summary>
public static class TranslationTracker
{
    private static readonly ConditionalWeakTable<string, Func<string>> s_texts = [];

    /// <summary>Returns the text in the current language. One of unknown origin is returned as it is.</summary>
    public static string Retranslate(string text) => s_texts.TryGetValue(text, out Func<string>? create) ? Track(create(), create) : text;

    /// <summary>Registers how to create a text that was composed from others, and returns the text.</summary>
    public static string Track(string text, Func<string> create)
    {
        if (!IsTracked(text)) s_texts.TryAdd(text, create);
        return text;
    }

    /// <summary>Changes a text, and makes sure that its translations are changed in the same way.</summary>
    public static string Alter(string text, Func<string, string> alter)
    {
        string altered = alter(text);
        return altered != text && IsTracked(text) ? Track(altered, () => alter(Retranslate(text))) : altered;
    }

    // The lambdas are in the Add methods, so that they are allocated only for new texts: labels may set their text every frame.

    internal static void Track(string text, BilingualText translations)
    {
        if (!IsTracked(text)) Add(text, translations);
    }

    internal static void Track(string text, LocalizeString source, ReadOnlySpan<string> args)
    {
        if (!IsTracked(text)) Add(text, source, [.. args]);
    }

    private static bool IsTracked(string text) => text.Length == 0 || s_texts.TryGetValue(text, out _);

    private static void Add(string text, BilingualText translations) => s_texts.TryAdd(text, () => translations);

    private static void Add(string text, LocalizeString source, string[] args) =>
        s_texts.TryAdd(text, () => source.GetText([.. args.Select(Retranslate)]));
}
