using System.Text.Json.Serialization;

namespace actor;

/// <summary>How one person is put together: a body, hair, clothes, what lies on the face, and the colours of all that.</summary>
public sealed record Person
{
    /// <summary>Short and without capitals; names his pictures.</summary>
    public required string Id { get; init; }
    public int Number { get; init; }

    /// <summary>What the rest of the content calls him.</summary>
    public required string Name { get; init; }

    /// <summary>What the player reads, where that is another word.</summary>
    [JsonPropertyName("shown")]
    public string? ShownName { get; init; }

    /// <summary>The letter that his parts begin with: woman, man, child or goose.</summary>
    public required string Body { get; init; }
    public required string Hair { get; init; }

    /// <summary>Lowest layer first.</summary>
    public required string[] Wear { get; init; }

    /// <summary>What begins with x- lies under the hair (glasses), with o- over it (a pen).</summary>
    public required string[] Extras { get; init; }

    /// <summary>Parts of the head that he has instead of the usual ones.</summary>
    public Dictionary<string, string> Swap { get; init; } = [];

    /// <summary>Size of the eyes; smaller ones make him older.</summary>
    public float Eyes { get; init; } = 1;

    /// <summary>Width of body and clothes in the portrait.</summary>
    public float Girth { get; init; } = 1;

    /// <summary>Size of the whole figure in the world.</summary>
    public float Size { get; init; } = 1;

    /// <summary>The ground of his icon.</summary>
    public required string Icon { get; init; }
    public required Dictionary<string, string> Colours { get; init; }

    /// <summary>He always has an umbrella with him, but not in this look: it lies somewhere else.</summary>
    [JsonIgnore]
    public bool HasLeftUmbrella { get; init; }

    public bool IsChild => Body == "c";
    public bool IsGoose => Body == "g";
}
