namespace engine;

/// <summary>How quads are combined with what lies below.</summary>
public enum Blend
{
    Normal,

    /// <summary>Adds the colours to what lies below.</summary>
    Add,

    /// <summary>Darkens and tints what lies below.</summary>
    Multiply,

    /// <summary>Brightens what lies below like sunlight: the darker it is, the less it changes.</summary>
    Shine,

    /// <summary>Multiplies what lies below by twice the colours, so half brightness changes nothing.</summary>
    Relight,

    /// <summary>Erases the shape from what lies below. Only the alpha counts.</summary>
    Erase,

    /// <summary>Subtracts the colours from what lies below.</summary>
    Subtract,
}
