namespace engine;

/// <summary>Kind of a log entry. An exception is one that was caught.</summary>
public enum LogKind { Message, Warning, Error, Exception }

/// <summary>An entry of the log. The trace is a stack trace for exceptions, and empty for all others.</summary>
public readonly record struct LogLine(LogKind Kind, string Text, string Trace)
{
    /// <summary>Text for the console. All but plain messages begin with their kind.</summary>
    public override string ToString()
    {
        string text = Kind == LogKind.Message ? Text : $"{Kind}: {Text}";
        return Trace == "" ? text : $"{text}\n{Trace}";
    }
}

/// <summary>
/// Log of the engine and the game. Listeners get each entry on the thread that wrote it. A repeated warning or error is reported
/// only once, since it may occur in every frame.
/// </summary>
public sealed class Log
{
    private readonly HashSet<string> _reported = [];

    // Raised without `RaiseSafely`, which would log the exception of a listener by calling that listener again.
    public event Action<LogLine>? Written;

    public void Message(string text) => Written?.Invoke(new LogLine(LogKind.Message, text, ""));
    public void Warning(string text) => Report(LogKind.Warning, text);
    public void Error(string text) => Report(LogKind.Error, text);

    /// <summary>Logs an exception that was caught.</summary>
    public void Exception(Exception error, object source) =>
        Report(LogKind.Exception, $"{source}: {error.GetType().Name}: {error.Message}", error.StackTrace ?? "");

    /// <summary>Forgets which warnings and errors were reported, so that they are reported again.</summary>
    public void Reset()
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
