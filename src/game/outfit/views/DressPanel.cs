/*
 * Lets the player browse owned clothes by tab, put them on and take them off. A tap on a slot goes
 * through Choose to the wardrobe system, whose CostumeEquipped event only sets a flag. The next
 * OnUpdate, or OnDisable, then calls Refresh, which redraws the mirror, the player character, the
 * details, the bonuses and the slots. Opening a tab refills the slot list and selects the matching
 * worn slot. SetTutorial narrows the choice to one piece, and Hide reports the end of the
 * tutorial.
 */
using actor;
using audio;
using core;
using userInterface;

namespace outfit;

/// <summary>
/// The wardrobe. A tapped piece is put on at once, in the mirror and in the village. Only the hairdresser changes the hair.
/// </summary>
public sealed class DressPanel : ContentView
{
    /// <summary>
    /// With five tabs, one of them open, the row takes 4 * 172 + 284 + 4 * 8 = 1004, which fits the
    /// page width of 1036.
    /// </summary>
    private const float ClosedTabWidth = 172;

    private readonly PlayerAvatarView _mirror = new() { Name = "mirror", X = 128, Y = 78, Width = 347, Height = 840 };
    private readonly CostumeEquipInfoView _equipInfo;
    private readonly CostumeStatModView _bonuses;
    private readonly CostumeTabs _tabs;
    private readonly VirtualList<CostumeSlot.Choice, CostumeSlot> _slots;
    private readonly CloseButton _close;
    private readonly Image _closePointer;
    /// <summary>
    /// Slot that last received a piece since the last refresh. Null makes the details keep their
    /// selection.
    /// </summary>
    private CostumeType? _lastFilledSlot;
    private bool _hasChanged;
    private TutorialProgress? _tutorial;

    public DressPanel(UITheme theme)
    {
        _equipInfo = new CostumeEquipInfoView(theme) { Width = Length.Fill, Height = Length.Fill };
        _bonuses = new CostumeStatModView(theme) { X = 780, Y = 808 };
        IEnumerable<CostumeCategory> categories = Owned.Select(static costume => costume.category);
        // The tabs are made once, from the clothes owned now. OpenTab uses _slots, so it must not
        // run before the next line has.
        _tabs = new CostumeTabs(theme, categories, ClosedTabWidth, OpenTab) { X = 792, Y = 200 };
        _slots = NewSlotList(theme);
        _closePointer = TapHint.BesideButton(theme);
        _close = new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", Children = [_closePointer] };
        Children = [theme.CreateBackdrop(), NewPage(theme)];
        // Draws directly instead of calling Refresh, which would also play the sound of a change.
        _mirror.Draw(Expression.Normal);
        RefreshSlots();
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;
    private static IEnumerable<CostumeData> Owned => Wardrobe.OwnedCostumes.Where(static costume => costume.type != CostumeType.Hair);

    /// <summary>Starts a tutorial in which the player finds this piece, puts it on and closes the panel.</summary>
    public void SetTutorial(CostumeData target, Action onComplete)
    {
        // Must come before the tab is opened, because RefreshSlots reads it to disable the other
        // pieces.
        _tutorial = new TutorialProgress(target, onComplete);
        _close.IsVisible = false;
        _equipInfo.DisableForTutorial();
        _tabs.Open(CostumeCategory.Celana); // the player has to find the right tab
        RefreshSlots();
    }

    public override void Hide()
    {
        base.Hide();
        TutorialProgress? tutorial = _tutorial;
        // Cleared before the callback runs, so that hiding the panel again can't complete the
        // tutorial twice.
        _tutorial = null;
        tutorial?.OnComplete();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Wardrobe.Loadout.CostumeEquipped += OnCostumeEquipped;
        GLOBAL.SoundLibrary.dressUp3.PlaySound();
    }

    // Putting on one piece may take off two others. The view is updated once for all of them.
    protected override void OnUpdate()
    {
        if (_hasChanged) Refresh();
    }

    protected override void OnDisable()
    {
        Wardrobe.Loadout.CostumeEquipped -= OnCostumeEquipped;
        // A change made just before closing may not have seen an OnUpdate yet. Without this, the
        // player character would keep the old clothes.
        if (_hasChanged) Refresh();
        base.OnDisable();
    }

    private ScreenPage NewPage(UITheme theme) => new()
    {
        Children =
        [
            new Image(theme.Picture("mirror")) { X = 56, Y = 40 },
            _mirror,
            new PaperWindow(theme, WardrobeTexts.Wardrobe, "clothes") { X = 748, Y = 72, Width = 1100, Height = 952, Children = [_close] },
            new Card(theme, isPage: true) { X = 780, Y = 288, Width = 1036, Height = 416 },
            _tabs, // above their page
            _slots,
            new Scroller(theme, _slots) { X = 1768, Y = 316, Height = 360 },
            _bonuses,
            _equipInfo,
        ],
    };

    /// <summary>
    /// The height of 400 holds the top padding of 12 and two rows of 194.
    /// </summary>
    private VirtualList<CostumeSlot.Choice, CostumeSlot> NewSlotList(UITheme theme) =>
        new(() => new CostumeSlot(theme, Choose), static (slot, choice) => slot.Set(choice))
        {
            X = 804,
            Y = 296,
            Padding = new Edges(0, 12, 0, 0), // the ring is larger than the slot
            Width = 4 * CostumeSlot.FixedWidth,
            Height = 400,
            Columns = 4,
            RowHeight = CostumeSlot.FixedHeight,
        };

    // Also called when a piece is taken off.
    private void OnCostumeEquipped(CostumeType type, CostumeData? costume)
    {
        _hasChanged = true;
        // Removals don't count. If a dress replaces trousers, the dress slot is selected,
        // whichever event comes first.
        if (costume is not null) _lastFilledSlot = type;
    }

    private void Refresh()
    {
        // Reset first, so that a change during the refresh asks for another one.
        _hasChanged = false;
        _mirror.Draw(Expression.Normal);
        GLOBAL.Player.UpdateClothes();
        _equipInfo.Set(_lastFilledSlot);
        _lastFilledSlot = null;
        _bonuses.Set();
        RefreshSlots();
        GLOBAL.SoundLibrary.dressUp1.PlaySound();
    }

    private void OpenTab(CostumeCategory tab)
    {
        // The scroll position of the previous tab could lie beyond the end of this one.
        _slots.Offset = 0;
        _equipInfo.ShowSlot(tab.ToSlot());
        RefreshSlots();
    }

    private void RefreshSlots()
    {
        // Null removes the arrow once the target has been chosen.
        _tabs.PointAt(_tutorial is { IsDone: false } tutorial ? tutorial.Target.category : null);
        if (_tabs.Category is not { } tab) return;

        IEnumerable<CostumeData?> choices = Owned.Where(costume => costume.category == tab);
        // The null in front becomes the hanger, so five pieces give six buttons.
        _slots.Items = [.. choices.Prepend(null).Select(costume => CreateChoice(costume, tab.ToSlot()))];
    }

    private CostumeSlot.Choice CreateChoice(CostumeData? costume, CostumeType type)
    {
        // Pieces are compared by id, so the target may be another instance than the owned piece.
        bool isTarget = _tutorial is { IsDone: false } tutorial && tutorial.Target == costume;
        // With nothing worn, null equals null and the hanger gets the ring. Once the tutorial is
        // done, no piece is the target, so all buttons stay disabled until the panel is hidden.
        return new(costume)
        {
            IsWorn = Wardrobe.GetEquipped(type) == costume,
            IsTutorialTarget = isTarget,
            IsDisabled = _tutorial is not null && !isTarget,
        };
    }

    private void Choose(CostumeData? costume)
    {
        if (costume is null) TakeOff();
        else Wardrobe.Loadout.Equip(costume);
        // During a tutorial only the target is enabled, so any choice that gets here completes it.
        if (_tutorial is null) return;

        _tutorial.IsDone = true;
        _close.IsVisible = _closePointer.IsVisible = true;
        RefreshSlots(); // no event if it was worn already
    }

    private void TakeOff()
    {
        if (_tabs.Category is not { } tab) return;

        Wardrobe.SetSlot(tab.ToSlot(), null);
        GLOBAL.SoundLibrary.dressUp2.PlaySound(); // the change itself has a sound, too
    }

    private sealed record TutorialProgress(CostumeData Target, Action OnComplete)
    {
        public bool IsDone { get; set; }
    }
}
