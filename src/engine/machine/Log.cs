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

/// <summary>Where the engine and the game say what happened. Listeners hear every line, on the thread that wrote it.</summary>
public sealed class Log
{
    // A fault that comes back every frame is worth one line, not sixty a second.
    private readonly HashSet<string> _reported = [];

    public event Action<LogLine>? Written;

    public void Message(string text) => Write(LogKind.Message, text);
    public void Warning(string text) => Write(LogKind.Warning, text);
    public void Error(string text) => Write(LogKind.Error, text);

    /// <summary>Reports a failure that was caught, once for each place it comes from.</summary>
    public void Exception(Exception error, object where)
    {
        string trace = error.StackTrace ?? "";
        string text = $"{where}: {error.GetType().Name}: {error.Message}";
        lock (_reported)
        {
            if (!_reported.Add(text + trace)) return;
        }
        Written?.Invoke(new LogLine(LogKind.Exception, text, trace));
    }

    private void Write(LogKind kind, string text) => Written?.Invoke(new LogLine(kind, text, ""));
}
