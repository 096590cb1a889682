using System.Collections;
using core;
using localization;
using userInterface;

namespace dialog;

/// <summary>
/// Manages the dialogues of all people. All texts in the village are shown by its <see cref="Presenter"/>, in the dialogue box.
/// </summary>
public sealed class DialogSystem : IGameSystem
{
    private DialogGraph[] _graphs = [];

    public string Alias => "DialogSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Others;
    public IDialogPresenter Presenter { get; } = new DialogBoxPresenter { IsHeld = static () => GLOBAL.App.IsOnHold };

    /// <summary>Whether a text or a question is shown, or a dialogue is running.</summary>
    public bool IsTalking => Presenter.IsSpeaking || Array.Exists(_graphs, static talks => talks.IsPlaying);

    public IEnumerator Initialize()
    {
        _graphs = [.. Stage.Current.Content.All<DialogGraph>()];
        foreach (DialogGraph talks in _graphs) talks.System = Presenter;
        LipSync.Follow(Presenter);
        SystemLocator.Initialized += () => DialogPanel.Add(GLOBAL.PersistentScene, Stage.Current.Theme, Presenter);
        yield break;
    }

    public void NewGame()
    {
        Clear();
        foreach (DialogGraph talks in _graphs) talks.Initialize();
        GameEvents.SceneChanged += RefreshScene;
        GameEvents.DayStarted += NextDay;
    }

    /// <summary>Breaks off all dialogues, which would otherwise go on in the next game.</summary>
    public void Clear()
    {
        GameEvents.SceneChanged -= RefreshScene;
        GameEvents.DayStarted -= NextDay;
        Abort();
    }

    public object Save() => new SerializeData(_graphs.ToDictionary(static talks => talks.Name, static talks => talks.Said.ToArray()));

    public void Load(SavedPart saved)
    {
        if (saved.ReadPart("said") is not { } said) return;
        foreach (DialogGraph talks in _graphs) talks.Restore(said.ReadList<int>(talks.Name));
    }

    /// <summary>Breaks off all dialogues, with the texts that are still queued.</summary>
    public void Abort()
    {
        foreach (DialogGraph talks in _graphs) talks.Abort();
        while (Presenter.IsSpeaking) Presenter.Hide(); // closing one text may show the next one
    }

    private void RefreshScene()
    {
        foreach (DialogGraph talks in _graphs) talks.RefreshScene();
    }

    private void NextDay()
    {
        foreach (DialogGraph talks in _graphs) talks.NextDay();
    }

    /// <summary>Format of the saved data: the ids in <see cref="DialogGraph.Said"/>, by the name of the graph.</summary>
    private sealed record SerializeData(Dictionary<string, int[]> said);
}
