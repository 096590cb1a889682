using core;
using tovarine.util;

namespace dialog;

/// <summary>
/// Writes what is said letter by letter, a page at a time, and waits for her tap in between. It draws nothing: the talk
/// box does, and whoever else listens.
/// </summary>
public sealed class DialogBoxPresenter : IDialogPresenter
{
    private const float SecondsPerLetter = 0.04f;
    private const string PageBreak = "\n\n";

    private readonly TypewriterText _typewriter = new(SecondsPerLetter);
    private readonly Queue<Action> _waiting = new();
    private string[] _pages = [];
    private int _page;
    private Action? _onDone;
    private RoutineInstance? _typing;

    public event Action<SpeakerInfo>? SpeakerShown;
    public event Action<string>? PageShown;
    public event Action<string>? TextShown;
    public event Action? Closed;
    public event Action<SpeakerInfo, DialogChoiceSet>? ChoicesShown;
    public event Action<float>? ChoiceTimeProgress;

    public bool IsSpeaking { get; private set; }

    private static Log Log => Stage.Current.Log;

    public void ShowText(string text, SpeakerInfo speaker, Action? onDone = null, ISubstitutionTextProcessor? processor = null)
    {
        if (IsSpeaking)
        {
            // Whoever waits for its end would wait for ever. A mere remark is not worth interrupting for.
            if (onDone is null) GameLog.Log($"Not said, since somebody is speaking: {text}");
            else _waiting.Enqueue(() => ShowText(text, speaker, onDone, processor));
            return;
        }
        if (string.IsNullOrWhiteSpace(text))
        {
            onDone?.Invoke();
            return;
        }
        (IsSpeaking, _onDone, _page) = (true, onDone, 0);
        _pages = text.Split(PageBreak);
        SpeakerShown.Tell(speaker, Log);
        TypePage();
    }

    public void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices)
    {
        Hide();
        IsSpeaking = true;
        SpeakerShown.Tell(speaker, Log);
        ChoicesShown.Tell(speaker, choices, Log);
        ChoiceTimeProgress.Tell(1, Log);
    }

    public void Next()
    {
        if (!IsSpeaking) return;

        if (_typewriter.IsTyping)
        {
            _typing?.Cancel();
            TextShown.Tell(_typewriter.Complete(invokeCompletion: false), Log);
        }
        else if (++_page < _pages.Length) TypePage();
        else Close(_onDone);
    }

    public void Hide()
    {
        if (!IsSpeaking) return;

        _typing?.Cancel();
        Close(onDone: null);
    }

    private void TypePage()
    {
        PageShown.Tell(_pages[_page], Log);
        _typing = RoutineRunner.Run(_typewriter.Type(_pages[_page], written => TextShown.Tell(written, Log), onDone: null), "Text typer");
    }

    /// <summary>Closed before anybody goes on: the next line may follow at once.</summary>
    private void Close(Action? onDone)
    {
        IsSpeaking = false;
        Closed.Tell(Log);
        onDone?.Invoke();
        if (!IsSpeaking && _waiting.TryDequeue(out Action? next)) next();
    }
}
