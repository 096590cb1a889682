namespace engine;

/// <summary>A file in a language of its own, while it is read. Its lines are counted from 1.</summary>
public sealed class ContentScript
{
    private readonly ContentFaults _faults;

    internal ContentScript(string text, ContentValues values)
    {
        Lines = text.ReplaceLineEndings("\n").Split('\n');
        Names = values.Names;
        _faults = values.Faults;
    }

    public IReadOnlyList<string> Lines { get; }
    public ContentNames Names { get; }

    /// <summary>Tells the author what is wrong there.</summary>
    public void AddFault(int line, string fault)
    {
        _faults.Line = line;
        _faults.AddAt($"line {line}", fault);
    }

    /// <summary>Reads a part of it. A <see cref="FormatException"/> costs only this part, and the author hears of it.</summary>
    public void Attempt(int line, Action read)
    {
        _faults.Line = line;
        _faults.Attempt($"line {line}", read);
    }
}

/// <summary>How the files of one kind are written when they are no JSON.</summary>
internal sealed record ContentLanguage(string Ending, Func<string, object> Create, Action<object, ContentScript> Read);
