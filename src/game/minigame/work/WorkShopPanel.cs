/*
 * Lists the jobs of a work shop as cards on the left and shows the details of the selected one on
 * the right. Set builds the cards and selects the first job; each later tap on a card runs
 * SelectWork again, which replaces the WorkInfo. Its start button leads back to StartWork, which
 * loads the mini-game.
 */
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>List of the jobs in a place. <see cref="WorkInfo"/> shows the selected one, and the player can start it there.</summary>
public sealed class WorkShopPanel : ContentView
{
    private readonly UITheme _theme;
    private readonly ScreenPage _page = new();
    private JobCard[] _cards = [];
    private WorkInfo? _info;

    public WorkShopPanel(UITheme theme)
    {
        _theme = theme;
        Children = [new Backdrop(theme.Color("workplace")), _page];
    }

    public void Set(WorkShop workShop)
    {
        // Assigned before the first SelectWork, which goes through this array to mark the card.
        _cards = [.. workShop.works.Select(work => new JobCard(_theme, work) { Clicked = () => SelectWork(work) })];
        Work? first = workShop.works is [var top, ..] ? top : null;
        PaperWindow list = _page.Add(new PaperWindow(_theme, (first?.place ?? GLOBAL.CurrentScene).Name)
        {
            X = 72,
            Y = 72,
            Width = 624,
            Height = 936,
            Children = [new Column { X = 24, Y = -6, Spacing = 20, Children = _cards }],
        });
        if (first is not null) SelectWork(first); // with the sound of a tap on it
        else list.Add(new CloseButton(_theme, UISystem.Panels.Pop) { Name = "close" }); // there are no jobs
    }

    private void SelectWork(Work work)
    {
        bool isAvailable = work.MeetsRequirements();
        // A job whose requirements aren't met leaves no card selected, though its details still
        // appear with the refusal.
        foreach (JobCard card in _cards) card.IsSelected = card.Work == work && isAvailable;
        (isAvailable ? GLOBAL.SoundLibrary.button : GLOBAL.SoundLibrary.buttonError).PlaySound();
        if (_info is not null) _page.Remove(_info);
        _info = _page.Add(new WorkInfo(_theme, work, StartWork) { X = 744, Y = 72, Width = 1104, Height = 936 });
    }

    private static void StartWork(Work work)
    {
        // Energy isn't checked before this: with too little, Start shows the tired state instead
        // of beginning to work.
        if (!GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.Start(work))) return;

        GameEvents.RaiseWorkStarted(work.name);
        GLOBAL.SoundLibrary.enterWork.PlaySound();
    }
}
