using System.Text.Json.Serialization;

namespace actor;

/// <summary>Describes how a character is drawn: body, hair, clothes, extras and their colours.</summary>
public sealed record Person
{
    /// <summary>Key in lower case, also used in names of pictures.</summary>
    public required string Id { get; init; }
    public int Number { get; init; }

    /// <summary>Name of the character in other content.</summary>
    public required string Name { get; init; }

    /// <summary>Display name, if it isn't <see cref="Name"/>.</summary>
    [JsonPropertyName("shown")]
    public string? ShownName { get; init; }

    /// <summary>Kind of body, and first letter of its parts: w for woman, m for man, c for child, g for goose.</summary>
    public required string Body { get; init; }
    public required string Hair { get; init; }

    /// <summary>Clothes, lowest layer first.</summary>
    public required string[] Wear { get; init; }

    /// <summary>Parts on the head: x- is under the hair, such as glasses; o- is over it, such as a pen.</summary>
    public required string[] Extras { get; init; }

    /// <summary>Replacements for some usual parts of the head.</summary>
    public Dictionary<string, string> Swap { get; init; } = [];

    /// <summary>Scale of the eyes. Smaller ones make a person look older.</summary>
    public float Eyes { get; init; } = 1;

    /// <summary>Horizontal scale of body and clothes in the portrait.</summary>
    public float Girth { get; init; } = 1;

    /// <summary>Scale of the whole figure in the world.</summary>
    public float Size { get; init; } = 1;

    /// <summary>Background colour of the icon.</summary>
    public required string Icon { get; init; }
    public required Dictionary<string, string> Colours { get; init; }

    /// <summary>Whether the person usually carries an umbrella, but not in this look.</summary>
    [JsonIgnore]
    public bool LacksUsualUmbrella { get; init; }

    public bool IsChild => Body == "c";
    public bool IsGoose => Body == "g";
}
