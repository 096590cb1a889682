namespace localization;

/// <summary>
/// A text that the program itself says, in whatever language the player has chosen. One that is missing shows as its group
/// and number, and is an error in the log. The name is for the authors, who see no more than a number otherwise.
/// </summary>
public readonly record struct LocalizeString(int keyID, string group, string name)
{
    /// <summary>The text with its places {0}, {1} filled.</summary>
    public string GetText(params ReadOnlySpan<string> args)
    {
        TryGetText(out string text, args);
        return text;
    }

    /// <summary>False when the text is missing; what stands in for it is given all the same.</summary>
    public bool TryGetText(out string text, params ReadOnlySpan<string> args)
    {
        bool isThere = Localization.TryGet(keyID, group, out text, args);
        if (!isThere) text = Localization.StandInFor(this);
        return isThere;
    }

    public override string ToString() => GetText();

    public static implicit operator string(LocalizeString text) => text.GetText();
}
