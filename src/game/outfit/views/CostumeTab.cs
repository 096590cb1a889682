using userInterface;

namespace outfit;

/// <summary>Tab for a category of clothes. Only the open tab is wide enough to show its name.</summary>
public sealed class CostumeTab : Switch
{
    public const float FixedWidth = 284, FixedHeight = 92;

    private const float ClosedHeightReduction = 6;
    private const float OpenIconSize = 52, ClosedIconSize = 56;

    public CostumeTab(UITheme theme, CostumeCategory category, float closedWidth)
    {
        var icon = new Image(category.ToSlot().CostumeTypeIcon());
        var name = new Label(WardrobeTexts.NameOf(category), theme.Style("answer")) { Wraps = false };
        Pointer = new TapHint(theme) { Anchor = Anchor.Top, Y = -22, IsVisible = false };
        Category = category;
        Name = $"{category}";
        Look = theme.Look("tab-off");
        LookWhenOn = theme.Look("tab-on");
        Anchor = Anchor.BottomLeft;
        Changed = SetOpen;
        Children = [new Row { Spacing = 8, Align = Anchor.Left, Children = [icon, name] }, Pointer];
        SetOpen(isOpen: false);

        void SetOpen(bool isOpen)
        {
            name.IsVisible = isOpen;
            icon.Width = icon.Height = isOpen ? OpenIconSize : ClosedIconSize;
            icon.Opacity = isOpen ? 1 : 0.8f;
            Padding = new Edges(0, isOpen ? 8 : 0, 0, 0);
            Width = isOpen ? FixedWidth : closedWidth;
            Height = isOpen ? FixedHeight : FixedHeight - ClosedHeightReduction;
        }
    }

    public CostumeCategory Category { get; }

    /// <summary>Arrow that a tutorial shows above the tab.</summary>
    public TapHint Pointer { get; }

    protected override void OnClick()
    {
        ButtonSound.Success.Play();
        base.OnClick();
    }
}

/// <summary>A row of tabs, one for each category that contains clothes.</summary>
public sealed class CostumeTabs : Tabs
{
    public CostumeTabs(UITheme theme, IEnumerable<CostumeCategory> categories, float closedWidth, Action<CostumeCategory> onOpened)
    {
        CostumeTab[] tabs = [.. categories.Order().Distinct().Select(category => new CostumeTab(theme, category, closedWidth))];
        Spacing = 8;
        Height = CostumeTab.FixedHeight;
        Children = tabs;
        Changed = i => onOpened(tabs[i].Category);
    }

    /// <summary>Category of the open tab, or null if there are no clothes.</summary>
    public CostumeCategory? Category => SelectedIndex < Children.Count ? ((CostumeTab)Children[SelectedIndex]).Category : null;

    /// <summary>Opens the tab of a category, if there is one.</summary>
    public void Open(CostumeCategory category)
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (((CostumeTab)Children[i]).Category == category) SelectedIndex = i;
        }
    }

    /// <summary>Points at the tab of a category, unless it is open. Null removes the arrow.</summary>
    public void PointAt(CostumeCategory? category)
    {
        foreach (Element child in Children)
        {
            var tab = (CostumeTab)child;
            tab.Pointer.IsVisible = tab.Category == category && category != Category;
        }
    }
}
