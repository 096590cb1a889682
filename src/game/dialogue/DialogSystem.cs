using System.Collections;
using core;
using localization;
using userInterface;

namespace dialog;

/// <summary>
/// Whatever is said in the village goes through its <see cref="Presenter"/> and is seen in the talk box. What people say
/// when she talks with them stands in their <see cref="DialogGraph"/>.
/// </summary>
public sealed class DialogSystem : IGameSystem
{
    private DialogGraph[] _graphs = [];

    public string Alias => "DialogSystem";
    public LocalizeString Keeps => LeftOutTexts.Others;
    public IDialogPresenter Presenter { get; } = new DialogBoxPresenter { IsHeld = static () => GLOBAL.App.IsOnHold };

    /// <summary>Somebody speaks, or waits for her answer.</summary>
    public bool IsTalking => Presenter.IsSpeaking || Array.Exists(_graphs, static talks => talks.IsPlaying);

    public IEnumerator Initialize()
    {
        _graphs = [.. Stage.Current.Content.All<DialogGraph>()];
        foreach (DialogGraph talks in _graphs) talks.System = Presenter;
        Lips.Follow(Presenter);
        SystemLocator.Initialized += () => DialogPanel.Add(GLOBAL.PersistentScene, Stage.Current.Kit, Presenter);
        yield break;
    }

    public void NewGame()
    {
        Clear();
        foreach (DialogGraph talks in _graphs) talks.Initialize();
        GameEvents.SceneChanged += RefreshScene;
        GameEvents.DayStarted += NextDay;
    }

    /// <summary>Who speaks in one game must not be heard in the next.</summary>
    public void Clear()
    {
        GameEvents.SceneChanged -= RefreshScene;
        GameEvents.DayStarted -= NextDay;
        BreakOff();
    }

    public object Save() => new SerializeData(_graphs.ToDictionary(static talks => talks.Name, static talks => talks.Said.ToArray()));

    public void Load(SavedPart saved)
    {
        if (saved.ReadPart("said") is not { } said) return;
        foreach (DialogGraph talks in _graphs) talks.Remember(said.ReadList<int>(talks.Name));
    }

    /// <summary>She is taken away: whoever is talking with her stops.</summary>
    public void BreakOff()
    {
        foreach (DialogGraph talks in _graphs) talks.BreakOff();
        while (Presenter.IsSpeaking) Presenter.Hide(); // the next one may have waited for his turn
    }

    private void RefreshScene()
    {
        foreach (DialogGraph talks in _graphs) talks.RefreshScene();
    }

    private void NextDay()
    {
        foreach (DialogGraph talks in _graphs) talks.NextDay();
    }

    /// <summary>Its part of a save: by whose talks they are, the steps that he repeats last.</summary>
    private sealed record SerializeData(Dictionary<string, int[]> said);
}
