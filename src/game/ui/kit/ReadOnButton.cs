namespace userInterface;

/// <summary>Lies over the whole screen while she reads: a tap anywhere goes on, and so does each key that her hand may be on.</summary>
public static class ReadOnButton
{
    /// <summary>A button has one key. So they lie within each other: beside each other the last would cover the others.</summary>
    public static Button Create(Action goOn)
    {
        Button? inner = null;
        foreach (Key key in Keys.GoOn.Reverse())
        {
            var outer = new Page { Width = Length.Fill, Height = Length.Fill, Clicked = goOn, Shortcut = key };
            if (inner is not null) outer.Add(inner);
            inner = outer;
        }
        return inner!;
    }

    private sealed class Page : Button
    {
        protected override bool TakesFocus => false; // she reads, and chooses nothing
    }
}
