using System.Collections;
using asset;
using audio;
using core;
using localization;
using tovarine.util;

namespace dialog;

/// <summary>
/// Logic of the dialogue box: types texts letter by letter and page by page, waits for the player's taps, and asks questions with
/// a time limit. Views listen to its events, which <see cref="IDialogPresenter"/> describes.
/// </summary>
public sealed class DialogBoxPresenter : IDialogPresenter
{
    private const float SecondsPerCharacter = 0.04f;

    // A sound for each letter would be too fast.
    private const int CharactersPerSound = 3;

    private readonly DialogTextSubstitution _substitution = new();
    private readonly TypewriterText _typewriter;

    // Texts that wait for the end of the current one. Each action shows one.
    private readonly Queue<Action> _queue = new();

    // Fills in the tags that only the current dialogue knows. A question uses that of the text before it.
    private ISubstitutionTextProcessor? _processor;
    private string _text = "";
    private string[] _pages = [];
    private int _pageIndex;
    private DialogChoiceSet? _shownChoices;

    // Types the current page, or counts down the time for an answer.
    private RoutineInstance? _coroutine;

    // Voice recordings that have begun on the current page, and the last of them.
    private readonly HashSet<string> _playedVoices = [];
    private VoiceDialog? _voice;

    // Called when the player has read the whole text, or when a question replaces it. Null during a question.
    private Action? _onRead;

    // Called when the text is hidden before its end. Null during a question.
    private Action? _onHidden;

    public DialogBoxPresenter()
    {
        _typewriter = new TypewriterText(SecondsPerCharacter, PlayVoice);
        // Never unsubscribes: the game has a single dialogue box, which lasts as long as the program.
        Localization.LocaleChanged += OnLocaleChanged;
    }

    public event Action<SpeakerInfo>? SpeakerShown;
    public event Action<string>? PageShown;
    public event Action<string>? TextShown;
    public event Action? Closed;
    public event Action<SpeakerInfo, DialogChoiceSet>? ChoicesShown;
    public event Action<float>? ChoiceTimeProgress;

    public bool IsSpeaking { get; private set; }

    /// <summary>Returns whether the game is on hold. The time limit for an answer then stops, too.</summary>
    public Func<bool> IsGameOnHold { get; init; } = static () => false;

    private static Log Log => Stage.Current.Log;
    private bool IsOnHold => _shownChoices is { IsOnHold: true } || IsGameOnHold();

    public void ShowText(string text, SpeakerInfo speaker, Action? onDone = null, ISubstitutionTextProcessor? processor = null) =>
        ShowOrEnqueue(text, speaker, onDone, onHidden: null, processor);

    public WaitCondition ShowTextAndWait(string text, SpeakerInfo speaker, ISubstitutionTextProcessor? processor = null)
    {
        bool? isRead = null;
        ShowOrEnqueue(text, speaker, onDone: () => isRead = true, onHidden: () => isRead = false, processor);
        return new WaitCondition(() => isRead is not null, breakTest: () => isRead == false);
    }

    public void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices) => Ask(speaker, choices);

    public WaitTask<int?> Ask(SpeakerInfo speaker, DialogChoiceSet choices)
    {
        _coroutine?.Cancel();
        Action? onTextRead = _onRead;
        _onRead = null;
        _onHidden = null;
        IsSpeaking = true;
        DialogChoiceSet shownChoices = _shownChoices = FillIn(choices);
        SpeakerShown.RaiseSafely(speaker, Log);
        ChoicesShown.RaiseSafely(speaker, shownChoices, Log);
        if (choices.TimeLimit > 0) _coroutine = RoutineRunner.Run(CountDown(choices), "Choice timer");
        onTextRead.RaiseSafely(Log); // may enqueue the next text, to follow the question
        return new WaitTask<int?>(() => _shownChoices != shownChoices, () => shownChoices.Answer);
    }

    public void Next()
    {
        if (!IsSpeaking || _shownChoices is not null) return;

        if (_typewriter.IsTyping)
        {
            _coroutine?.Cancel();
            TextShown.RaiseSafely(_typewriter.Complete(invokeCompletion: false), Log);
        }
        else if (++_pageIndex < _pages.Length) TypePage();
        else Close(_onRead);
    }

    public void Hide()
    {
        if (IsSpeaking) Close(_onHidden);
    }

    private void ShowOrEnqueue(
        string text, SpeakerInfo speaker, Action? onDone, Action? onHidden, ISubstitutionTextProcessor? processor)
    {
        if (IsSpeaking)
        {
            // A line with a callback is queued, since something waits for its end. A line without one is dropped.
            if (onDone is null) GameLog.Log($"Text dropped, since another one is shown: {text}");
            else _queue.Enqueue(() => ShowOrEnqueue(text, speaker, onDone, onHidden, processor));
            return;
        }
        if (string.IsNullOrWhiteSpace(text))
        {
            onDone?.Invoke();
            return;
        }
        IsSpeaking = true;
        _onRead = onDone;
        _onHidden = onHidden;
        _processor = processor;
        _text = _substitution.FillIn(TranslationTracker.Retranslate(text), processor); // the language may have changed meanwhile
        _pages = _text.Split(DialogSpeech.PageBreak);
        _pageIndex = 0;
        SpeakerShown.RaiseSafely(speaker, Log);
        TypePage();
    }

    /// <summary>
    /// Shows the current page in the new language. A text is typed again, but a question appears at once, so that the player can answer.
    /// </summary>
    private void OnLocaleChanged(Locale language)
    {
        if (!IsSpeaking) return;

        _pages = TranslationTracker.Retranslate(_text).Split(DialogSpeech.PageBreak);
        if (_shownChoices is null)
        {
            _coroutine?.Cancel();
            TypePage();
            return;
        }
        string question = string.IsNullOrWhiteSpace(_shownChoices.Question)
            ? _pages[^1] // the text before the answers has asked it
            : TranslationTracker.Retranslate(_shownChoices.Question);
        question = DialogTextSubstitution.RemoveVoiceMarkers(question);
        PageShown.RaiseSafely(question, Log);
        TextShown.RaiseSafely(question, Log);
    }

    private void TypePage()
    {
        string page = _pages[_pageIndex];
        _playedVoices.Clear();
        PageShown.RaiseSafely(DialogTextSubstitution.RemoveVoiceMarkers(page), Log);
        _coroutine = RoutineRunner.Run(_typewriter.Type(page, OnTextTyped, onDone: null), "Text typer");
    }

    private void OnTextTyped(string typedText)
    {
        TextShown.RaiseSafely(typedText, Log);
        bool playsSound = typedText.Length % CharactersPerSound == 0 && char.IsLetter(typedText[^1]) && _voice is not { IsPlaying: true };
        if (playsSound) GLOBAL.SoundLibrary.ClipFor(typedText[^1]).PlaySound();
    }

    /// <summary>Starts a voice recording where the text contains its marker, once per page.</summary>
    private void PlayVoice(string id)
    {
        if (DebugSwitches.SkipVoice || !_playedVoices.Add(id)) return;
        if (VoiceDialog.Find(id) is not { } voice)
        {
            GameLog.Log($"There is no voice recording {id}.");
            return;
        }
        _voice?.Stop();
        _voice = voice;
        voice.Play();
    }

    /// <summary>Returns a copy with all tags filled in, whose answers close the dialogue box before their callbacks.</summary>
    private DialogChoiceSet FillIn(DialogChoiceSet choices)
    {
        string question = _substitution.FillIn(choices.Question, _processor);
        question = DialogTextSubstitution.RemoveVoiceMarkers(question);
        var shownChoices = new DialogChoiceSet { Question = question, TimeLimit = choices.TimeLimit, IsCancelable = choices.IsCancelable };
        foreach ((int index, DialogChoiceSet.Choice choice) in choices.Choices.Index())
        {
            shownChoices.AddChoice(
                _substitution.FillIn(choice.Text, _processor),
                onPick: () => Answer(shownChoices, index, choice.OnPick),
                choice.Price,
                onUnlock: () => Answer(shownChoices, index, choice.OnUnlock));
        }
        return shownChoices;
    }

    private void Answer(DialogChoiceSet shownChoices, int index, Action? onAnswered)
    {
        if (_shownChoices != shownChoices) return; // no longer the current question

        shownChoices.Answer = index;
        Close(onAnswered);
    }

    private IEnumerator CountDown(DialogChoiceSet choices)
    {
        float seconds = choices.TimeLimit;
        for (float remaining = seconds; remaining > 0; remaining -= IsOnHold ? 0 : Stage.Current.DeltaSeconds)
        {
            ChoiceTimeProgress.RaiseSafely(remaining / seconds, Log);
            yield return null;
        }
        ChoiceTimeProgress.RaiseSafely(0, Log);
        Close(choices.OnTimeOut);
    }

    /// <summary>Closes the dialogue box before it calls <paramref name="onClosed"/>, which may start the next line at once.</summary>
    private void Close(Action? onClosed)
    {
        _coroutine?.Cancel();
        IsSpeaking = false;
        _shownChoices = null;
        _onRead = null;
        _onHidden = null;
        Closed.RaiseSafely(Log);
        onClosed.RaiseSafely(Log);
        while (!IsSpeaking && _queue.TryDequeue(out Action? next)) next.RaiseSafely(Log);
    }
}
