namespace localization;

/// <summary>
/// Refers to a text in <c>content/text</c>, and converts to it in the current language. If the text is missing, its group and
/// number are shown, and an error is logged. The name is for messages to authors. A new text takes any number that its group doesn't
/// use yet.
/// </summary>
public readonly record struct LocalizeString(int keyID, string group, string name)
{
    /// <summary>Returns the text with its placeholders {0}, {1} filled.</summary>
    public string GetText(params ReadOnlySpan<string> args)
    {
        TryGetText(out string text, args);
        return text;
    }

    /// <summary>Like <see cref="GetText"/>, but returns false if the text is missing.</summary>
    public bool TryGetText(out string text, params ReadOnlySpan<string> args)
    {
        bool exists = Localization.TryGet(keyID, group, out text, args);
        if (!exists) text = Localization.GetPlaceholderFor(this);
        return exists;
    }

    public override string ToString() => GetText();

    public static implicit operator string(LocalizeString text) => text.GetText();
}
