namespace engine;

/// <summary>A row of switches, of which exactly one is on. At the start, it is the first.</summary>
public class Tabs : Row
{
    /// <summary>Index of the switch that is on.</summary>
    public int Chosen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Turn();
            Changed?.Invoke(value);
        }
    }

    public Action<int>? Changed { get; set; }

    internal void Open(Switch tab)
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] == tab) Chosen = i;
        }
    }

    protected override void OnChildrenChanged() => Turn();

    private void Turn()
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] is Switch tab) tab.IsOn = i == Chosen;
        }
    }
}
