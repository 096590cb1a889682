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
    public IDialogPresenter Presenter { get; } = new DialogBoxPresenter { IsGameOnHold = static () => GLOBAL.App.IsFlowSuspended };

    /// <summary>Whether a text or a question is shown, or a dialogue is running.</summary>
    public bool IsTalking => Presenter.IsSpeaking || Array.Exists(_graphs, static graph => graph.IsPlaying);

    public IEnumerator Initialize()
    {
        _graphs = [.. Stage.Current.Content.All<DialogGraph>()];
        foreach (DialogGraph graph in _graphs) graph.System = Presenter;
        LipSync.Follow(Presenter);
        SystemLocator.Initialized += () => DialogPanel.Add(GLOBAL.PersistentScene, Stage.Current.Theme, Presenter);
        yield break;
    }

    public void NewGame()
    {
        Clear();
        foreach (DialogGraph graph in _graphs) graph.Initialize();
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

    public object Save() => new SerializeData(_graphs.ToDictionary(static graph => graph.Name, static graph => graph.PickedIds.ToArray()));

    public void Load(SavedPart saved)
    {
        if (saved.ReadPart("said") is not { } pickedIds) return;
        foreach (DialogGraph graph in _graphs) graph.Restore(pickedIds.ReadList<int>(graph.Name));
    }

    /// <summary>Breaks off all dialogues, with the texts that are still queued.</summary>
    public void Abort()
    {
        foreach (DialogGraph graph in _graphs) graph.Abort();
        while (Presenter.IsSpeaking) Presenter.Hide(); // closing one text may show the next one
    }

    private void RefreshScene()
    {
        foreach (DialogGraph graph in _graphs) graph.RefreshScene();
    }

    private void NextDay()
    {
        foreach (DialogGraph graph in _graphs) graph.NextDay();
    }

    /// <summary>Format of the saved data: the ids in <see cref="DialogGraph.PickedIds"/>, by the name of the graph.</summary>
    private sealed record SerializeData(Dictionary<string, int[]> said);
}
