namespace dialog;

/// <summary>How something stands in a talk.</summary>
public enum DialogNodeType
{
    Normal,

    /// <summary>
    /// Begins a part that is said in turn with others, one for each talk. Where one part leads to the next, the talk ends,
    /// and the following talk goes on there: see <see cref="Turns"/>.
    /// </summary>
    SceneSave,
}
