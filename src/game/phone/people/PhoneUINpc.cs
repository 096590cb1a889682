using actor;
using core;
using cutscene;
using relation;
using userInterface;

namespace phone;

/// <summary>People app: a list of all villagers that the player has met, and a page about each of them.</summary>
public sealed class PhoneUINpc : PhonePage
{
    private readonly VirtualList<IActor, PhoneNpcSlot> _villagers;
    private readonly PhoneStatusSlot _status;
    private readonly EmptyPage _emptyPage;

    public PhoneUINpc(UITheme theme) : base(theme, PhoneTexts.People)
    {
        _villagers = new VirtualList<IActor, PhoneNpcSlot>(
            () => new PhoneNpcSlot(theme, Open),
            static (slot, villager) => slot.Set(villager))
        {
            X = 26,
            Width = 600,
            Height = 700,
            Padding = new Edges(0, 22, 0, 0),
            RowHeight = 222,
            Columns = 3,
        };
        _status = new PhoneStatusSlot(theme) { IsVisible = false };
        _emptyPage = new EmptyPage(theme, PhoneTexts.NoPeople);
        Content = [_villagers, new EdgeScroller(theme, _villagers) { Height = 680 }, _status, _emptyPage];
    }

    /// <summary>Whether the page of a villager with an open wish is visible.</summary>
    public bool ShowsWishes => _status is { IsVisible: true, HasOpenWish: true };

    /// <summary>Whether the page of an antagonist who will soon make a demand is visible.</summary>
    public bool ShowsImpatientAntagonist => _status is { IsVisible: true, IsAntagonistImpatient: true };

    public override void Show()
    {
        ShowVillagers();
        base.Show();
    }

    protected override void GoBack()
    {
        if (_status.IsVisible) ShowVillagers();
        else base.GoBack();
    }

    private void Open(IActor villager)
    {
        SystemLocator.NotificationState.NewActors.Remove(villager);
        SetTitle(villager.Data is BachelorData bachelor ? $"{bachelor.Name}, {bachelor.work}" : villager.Name);
        _status.Set(villager);
        _status.IsVisible = true;
        _villagers.IsVisible = false;
    }

    private void ShowVillagers()
    {
        SetTitle(PhoneTexts.People);
        _status.IsVisible = false;
        _villagers.IsVisible = true;
        _villagers.Items = [.. SystemLocator.RelationSystem.Records.Keys.Where(IsKnown)];
        _emptyPage.IsVisible = _villagers.Items.Count == 0;
    }

    /// <summary>
    /// Whether the villager is listed: the player has met him, if only in a cutscene, and he hasn't left the village. A villager who
    /// hasn't come yet can't have been in a cutscene, even if its script contains lines for him.
    /// </summary>
    private static bool IsKnown(IActor villager)
    {
        if (SystemLocator.ActorSystem.IsBanned(villager)) return false;
        if (villager.HasMet()) return true;

        return SystemLocator.CutsceneSystem.HasSpokenInCutscene(villager.Data) && !SystemLocator.ActorSystem.IsLocked(villager);
    }
}
