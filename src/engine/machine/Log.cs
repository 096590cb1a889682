namespace engine;

public enum LogKind { Message, Warning, Error, Assertion, Exception }

/// <summary>One entry of the log. The trace says where it came from and is empty for plain messages.</summary>
public readonly record struct LogLine(LogKind Kind, string Text, string Trace)
{
    /// <summary>As it stands on the console: what is not a plain message says its kind first.</summary>
    public override string ToString()
    {
        string text = Kind == LogKind.Message ? Text : $"{Kind}: {Text}";
        return Trace == "" ? text : $"{text}\n{Trace}";
    }
}

/// <summary>
/// Where the engine and the game say what happened. Listeners hear every line, on the thread that wrote it; what went
/// wrong they hear once, though it may come back every frame.
/// </summary>
public sealed class Log
{
    private readonly HashSet<string> _reported = [];

    // Raised plainly: of a listener that fails, nobody but the listeners could be told.
    public event Action<LogLine>? Written;

    public void Message(string text) => Written?.Invoke(new LogLine(LogKind.Message, text, ""));
    public void Warning(string text) => Report(LogKind.Warning, text);
    public void Error(string text) => Report(LogKind.Error, text);

    /// <summary>Reports a failure that was caught.</summary>
    public void Exception(Exception error, object where) =>
        Report(LogKind.Exception, $"{where}: {error.GetType().Name}: {error.Message}", error.StackTrace ?? "");

    /// <summary>What went wrong before counts as new when it comes again.</summary>
    public void Forget()
    {
        lock (_reported) _reported.Clear();
    }

    private void Report(LogKind kind, string text, string trace = "")
    {
        lock (_reported)
        {
            if (!_reported.Add(text + trace)) return;
        }
        Written?.Invoke(new LogLine(kind, text, trace));
    }
}
