using System.Collections;
using asset;
using audio;
using core;
using localization;
using tovarine.util;

namespace dialog;

/// <summary>
/// Logic of the dialogue box: types texts letter by letter and page by page, waits for the player's taps, and asks questions with
/// a time limit. Views listen to its events.
/// </summary>
public sealed class DialogBoxPresenter : IDialogPresenter
{
    private const float SecondsPerLetter = 0.04f;
    private const string PageBreak = "\n\n";

    // A sound for each letter would be too fast.
    private const int LettersPerSound = 3;

    private readonly DialogTextSubstitution _tags = new();
    private readonly TypewriterText _typewriter;
    private readonly Queue<Action> _waiting = new();
    private ISubstitutionTextProcessor? _processor;
    private string _text = "";
    private string[] _pages = [];
    private int _page;
    private DialogChoiceSet? _asked;
    private RoutineInstance? _running;
    private readonly HashSet<string> _spoken = [];
    private VoiceDialog? _voice;

    // Called when the player has read the whole text, or hasn't answered in time.
    private Action? _onDone;

    // Called when the text is broken off before that.
    private Action? _onCutShort;

    public DialogBoxPresenter()
    {
        _typewriter = new TypewriterText(SecondsPerLetter, Speak);
        Localization.LocaleChanged += SayAnew;
    }

    public event Action<SpeakerInfo>? SpeakerShown;
    public event Action<string>? PageShown;
    public event Action<string>? TextShown;
    public event Action? Closed;
    public event Action<SpeakerInfo, DialogChoiceSet>? ChoicesShown;
    public event Action<float>? ChoiceTimeProgress;

    public bool IsSpeaking { get; private set; }

    /// <summary>Returns whether the game is on hold. The time limit for an answer then stops, too.</summary>
    public Func<bool> IsHeld { get; init; } = static () => false;

    private static Log Log => Stage.Current.Log;
    private bool IsOnHold => _asked is { IsOnHold: true } || IsHeld();

    public void ShowText(string text, SpeakerInfo speaker, Action? onDone = null, ISubstitutionTextProcessor? processor = null) =>
        SayInTurn(text, speaker, onDone, onCutShort: null, processor);

    public WaitCondition Say(string text, SpeakerInfo speaker, ISubstitutionTextProcessor? processor = null)
    {
        bool? isRead = null;
        SayInTurn(text, speaker, onDone: () => isRead = true, onCutShort: () => isRead = false, processor);
        return new WaitCondition(() => isRead is not null, breakTest: () => isRead == false);
    }

    public void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices) => Ask(speaker, choices);

    public WaitTask<int?> Ask(SpeakerInfo speaker, DialogChoiceSet choices)
    {
        _running?.Cancel();
        (Action? interrupted, _onDone, _onCutShort) = (_onDone, choices.OnTimeOut, null);
        IsSpeaking = true;
        DialogChoiceSet asked = _asked = FillIn(choices);
        SpeakerShown.RaiseSafely(speaker, Log);
        ChoicesShown.RaiseSafely(speaker, asked, Log);
        if (choices.TimeLimit > 0) _running = RoutineRunner.Run(CountDown(choices.TimeLimit), "Choice timer");
        interrupted.RaiseSafely(Log); // its next line queues behind the question
        return new WaitTask<int?>(() => _asked != asked, () => asked.Answer);
    }

    public void Next()
    {
        if (!IsSpeaking || _asked is not null) return;

        if (_typewriter.IsTyping)
        {
            _running?.Cancel();
            TextShown.RaiseSafely(_typewriter.Complete(invokeCompletion: false), Log);
        }
        else if (++_page < _pages.Length) TypePage();
        else Close(_onDone);
    }

    public void Hide()
    {
        if (IsSpeaking) Close(_onCutShort);
    }

    private void SayInTurn(string text, SpeakerInfo speaker, Action? onDone, Action? onCutShort, ISubstitutionTextProcessor? processor)
    {
        if (IsSpeaking)
        {
            // A line with a callback is queued, since something waits for its end. A line without one is dropped.
            if (onDone is null) GameLog.Log($"Text dropped, since another one is shown: {text}");
            else _waiting.Enqueue(() => SayInTurn(text, speaker, onDone, onCutShort, processor));
            return;
        }
        if (string.IsNullOrWhiteSpace(text))
        {
            onDone?.Invoke();
            return;
        }
        (IsSpeaking, _onDone, _onCutShort, _processor, _page) = (true, onDone, onCutShort, processor, 0);
        _text = _tags.FillIn(TranslationTracker.Retranslate(text), processor); // the language may have changed meanwhile
        _pages = _text.Split(PageBreak);
        SpeakerShown.RaiseSafely(speaker, Log);
        TypePage();
    }

    /// <summary>Types the current page again after a change of language. A question appears at once.</summary>
    private void SayAnew(Locale language)
    {
        if (!IsSpeaking) return;

        _pages = TranslationTracker.Retranslate(_text).Split(PageBreak);
        if (_asked is null)
        {
            _running?.Cancel();
            TypePage();
            return;
        }
        string question = string.IsNullOrWhiteSpace(_asked.Question) ? _pages[^1] : TranslationTracker.Retranslate(_asked.Question);
        question = DialogTextSubstitution.WithoutVoices(question);
        PageShown.RaiseSafely(question, Log);
        TextShown.RaiseSafely(question, Log);
    }

    private void TypePage()
    {
        string page = _pages[_page];
        _spoken.Clear();
        PageShown.RaiseSafely(DialogTextSubstitution.WithoutVoices(page), Log);
        _running = RoutineRunner.Run(_typewriter.Type(page, ShowWritten, onDone: null), "Text typer");
    }

    private void ShowWritten(string written)
    {
        TextShown.RaiseSafely(written, Log);
        bool isHeard = written.Length % LettersPerSound == 0 && char.IsLetter(written[^1]) && _voice is not { IsPlaying: true };
        if (isHeard) GLOBAL.SoundLibrary.ClipFor(written[^1]).PlaySound();
    }

    /// <summary>Starts a voice recording where the text contains its mark, once per page.</summary>
    private void Speak(string id)
    {
        if (DebugSwitches.SkipVoice || !_spoken.Add(id)) return;
        if (VoiceDialog.Find(id) is not { } voice)
        {
            GameLog.Log($"SO VA for {id} not found!");
            return;
        }

        _voice?.Stop();
        _voice = voice;
        voice.Play();
    }

    private DialogChoiceSet FillIn(DialogChoiceSet choices)
    {
        string question = _tags.FillIn(choices.Question, _processor);
        question = DialogTextSubstitution.WithoutVoices(question);
        var asked = new DialogChoiceSet { Question = question, TimeLimit = choices.TimeLimit, CanBeLeft = choices.CanBeLeft };
        foreach ((int place, (string text, Action? onPick, ChoicePrice price, Action? onUnlock)) in choices.Choices.Index())
        {
            string words = _tags.FillIn(text, _processor);
            asked.AddChoice(words, () => Answer(asked, place, onPick), price, () => Answer(asked, place, onUnlock));
        }
        return asked;
    }

    private void Answer(DialogChoiceSet asked, int place, Action? onPick)
    {
        if (_asked != asked) return; // no longer the current question

        asked.Answer = place;
        Close(onPick);
    }

    private IEnumerator CountDown(float seconds)
    {
        for (float left = seconds; left > 0; left -= IsOnHold ? 0 : Stage.Current.DeltaSeconds)
        {
            ChoiceTimeProgress.RaiseSafely(left / seconds, Log);
            yield return null;
        }
        ChoiceTimeProgress.RaiseSafely(0, Log);
        Close(_onDone);
    }

    /// <summary>Closes the dialogue box before it calls <paramref name="goOn"/>, which may start the next line at once.</summary>
    private void Close(Action? goOn)
    {
        _running?.Cancel();
        (IsSpeaking, _asked, _onDone, _onCutShort) = (false, null, null, null);
        Closed.RaiseSafely(Log);
        goOn.RaiseSafely(Log);
        while (!IsSpeaking && _waiting.TryDequeue(out Action? next)) next.RaiseSafely(Log);
    }
}
