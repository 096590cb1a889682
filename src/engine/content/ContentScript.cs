namespace engine;

/// <summary>A file in a language of its own, while it is read. Its lines are counted from 1.</summary>
public sealed class ContentScript
{
    private readonly List<Action> _afterwards = [];

    internal ContentScript(string file, string text, ContentValues values)
    {
        Lines = text.ReplaceLineEndings("\n").Split('\n');
        Names = new ContentNames(values, new ContentFaults { Place = (file, "") });
    }

    public IReadOnlyList<string> Lines { get; }
    public ContentNames Names { get; }

    /// <summary>Those of this file alone: others are read at the same time.</summary>
    internal ContentFaults Faults => Names.Faults;

    /// <summary>Tells the author what is wrong there.</summary>
    public void AddFault(int line, string fault)
    {
        Faults.Line = line;
        Faults.AddAt($"line {line}", fault);
    }

    /// <summary>Reads a part of it. A <see cref="FormatException"/> costs only this part, and the author hears of it.</summary>
    public void Attempt(int line, Action read)
    {
        Faults.Line = line;
        Faults.Attempt($"line {line}", read);
    }

    /// <summary>For a check that looks into other files of the same kind: it comes when all of them have been read.</summary>
    public void Afterwards(Action check) => _afterwards.Add(check);

    internal void Finish()
    {
        foreach (Action check in _afterwards) check();
    }
}

/// <summary>How the files of one kind are written when they are no JSON.</summary>
internal sealed record ContentLanguage(string Ending, Func<string, object> Create, Action<object, ContentScript> Read);
