namespace screens;

/// <summary>A version of the game: 1.4.0, or 1.4.0b for one with the beta mark.</summary>
public sealed record GameVersion(Version Number, bool IsBeta)
{
    /// <summary>Returns null if the text has another format.</summary>
    public static GameVersion? Parse(string text)
    {
        bool isBeta = text.EndsWith('b');
        return Version.TryParse(isBeta ? text[..^1] : text, out Version? number) && number is { Build: >= 0, Revision: < 0 }
            ? new GameVersion(number, isBeta)
            : null;
    }

    /// <summary>Ignores the beta mark.</summary>
    public bool IsNewerThan(GameVersion other) => Number > other.Number;
}
