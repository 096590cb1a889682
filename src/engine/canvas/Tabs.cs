namespace engine;

/// <summary>A row of switches, of which exactly one is on. At the start, it is the first.</summary>
public class Tabs : Row
{
    /// <summary>Index of the switch that is on.</summary>
    public int SelectedIndex
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            UpdateSwitches();
            Changed?.Invoke(value);
        }
    }

    public Action<int>? Changed { get; set; }

    internal void Select(Switch tab)
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] == tab) SelectedIndex = i;
        }
    }

    protected override void OnChildrenChanged() => UpdateSwitches();

    private void UpdateSwitches()
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] is Switch tab) tab.IsOn = i == SelectedIndex;
        }
    }
}
