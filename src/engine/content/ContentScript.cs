namespace engine;

/// <summary>A content file in a language of its own instead of JSON, while it is being read. Line numbers start at 1.</summary>
public sealed class ContentScript
{
    private readonly List<Action> _deferredChecks = [];

    internal ContentScript(string file, string text, ContentValues values)
    {
        Lines = text.ReplaceLineEndings("\n").Split('\n');
        Names = new ContentNames(values, new ContentFaults { Location = (file, "") });
    }

    public IReadOnlyList<string> Lines { get; }
    public ContentNames Names { get; }

    /// <summary>Errors of this file only, since several files are read in parallel.</summary>
    internal ContentFaults Faults => Names.Faults;

    /// <summary>Records an error for the author.</summary>
    public void AddFault(int line, string fault) => Faults.AddAtLine(line, fault);

    /// <summary>
    /// Reads a part of the file. A <see cref="FormatException"/> or <see cref="ArgumentException"/> skips only this part, and is recorded
    /// for the author.
    /// </summary>
    public void Attempt(int line, Action read)
    {
        Faults.Line = line;
        Faults.Attempt($"line {line}", read);
    }

    /// <summary>Runs a check after all files of this kind have been read, so that it can look into the others.</summary>
    public void DeferCheck(Action check) => _deferredChecks.Add(check);

    internal void RunDeferredChecks()
    {
        foreach (Action check in _deferredChecks) check();
    }
}

/// <summary>How to read the files of a kind that isn't written in JSON.</summary>
internal sealed record ContentLanguage(string Extension, Func<string, object> Create, Action<object, ContentScript> Read);
