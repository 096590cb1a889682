using System.Numerics;

namespace actor;

/// <summary>
/// Marker near the player character that the action key can use: a speech bubble, an arrow over a door, or the moon over a bed.
/// </summary>
internal interface IInteractionPrompt
{
    /// <summary>Whether the prompt can be accepted now.</summary>
    bool IsOpen { get; }

    /// <summary>Position of its owner in the world.</summary>
    Vector2 Position { get; }

    /// <summary>Whether the hint for the <see cref="ActionKey"/> is shown.</summary>
    bool ShowsKey { set; }

    /// <summary>Acts like a tap on the prompt.</summary>
    void Accept();
}
