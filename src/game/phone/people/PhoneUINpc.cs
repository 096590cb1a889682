using actor;
using core;
using cutscene;
using relation;
using userInterface;

namespace phone;

/// <summary>Everybody whom she has met, and behind each head the page about him.</summary>
public sealed class PhoneUINpc : PhonePage
{
    private readonly ItemList<IActor, PhoneNpcSlot> _people;
    private readonly PhoneStatusSlot _status;
    private readonly EmptyPage _nobody;

    public PhoneUINpc(Kit kit) : base(kit, PhoneTexts.People)
    {
        _people = new ItemList<IActor, PhoneNpcSlot>(() => new PhoneNpcSlot(kit, Open), static (slot, villager) => slot.Set(villager))
        {
            X = 26,
            Width = 600,
            Height = 700,
            Padding = new Edges(0, 22, 0, 0),
            RowHeight = 222,
            Columns = 3,
        };
        _status = new PhoneStatusSlot(kit) { IsVisible = false };
        _nobody = new EmptyPage(kit, PhoneTexts.NoPeople);
        Content = [_people, new EdgeScroller(kit, _people) { Height = 680 }, _status, _nobody];
    }

    /// <summary>The page of somebody is open who would like to have something.</summary>
    public bool ShowsWishes => _status is { IsVisible: true, HasOpenWish: true };

    /// <summary>The same of somebody who will soon make a demand.</summary>
    public bool ShowsBoilingKettle => _status is { IsVisible: true, IsOfImpatient: true };

    public override void Show()
    {
        ShowPeople();
        base.Show();
    }

    protected override void GoBack()
    {
        if (_status.IsVisible) ShowPeople();
        else base.GoBack();
    }

    private void Open(IActor villager)
    {
        SystemLocator.NotificationState.NewActors.Remove(villager);
        SetTitle(villager.Data is BachelorData man ? $"{man.Name}, {man.work}" : villager.Name);
        _status.Set(villager);
        (_people.IsVisible, _status.IsVisible) = (false, true);
    }

    private void ShowPeople()
    {
        SetTitle(PhoneTexts.People);
        (_people.IsVisible, _status.IsVisible) = (true, false);
        _people.Items = [.. SystemLocator.RelationSystem.Records.Keys.Where(IsKnown)];
        _nobody.IsVisible = _people.Items.Count == 0;
    }

    /// <summary>Whoever has not come to the village yet was not in a scene either, though there may be words for her in it.</summary>
    private static bool IsKnown(IActor villager) =>
        (villager.HasMet() || (SystemLocator.CutsceneSystem.HasHeard(villager.Data) && !SystemLocator.ActorSystem.IsLocked(villager)))
        && !SystemLocator.ActorSystem.IsBanned(villager);
}
