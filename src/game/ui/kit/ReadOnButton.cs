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
            // She reads, and chooses nothing.
            var outer = new Button { Width = Length.Fill, Height = Length.Fill, Clicked = goOn, Shortcut = key, TakesFocus = false };
            if (inner is not null) outer.Add(inner);
            inner = outer;
        }
        return inner!;
    }
}
