using System.Numerics;

namespace actor;

/// <summary>Says that there is something to do near her: a bubble over a head, an arrow over a door, the moon over a bed.</summary>
internal interface IInvitation
{
    /// <summary>Whether it is held out to her now.</summary>
    bool IsOpen { get; }

    /// <summary>Where he or it stands.</summary>
    Vector2 Foot { get; }

    /// <summary>Whether the <see cref="ActionKey"/> is drawn on it.</summary>
    bool ShowsKey { set; }

    /// <summary>Does what a tap on it does.</summary>
    void Accept();
}
