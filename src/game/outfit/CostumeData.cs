using economy;
using localization;
using player;

namespace outfit;

/// <summary>
/// A piece of clothing or a hairstyle, as authored in <c>content/costumes</c>. Pieces are compared by id. How one looks is
/// defined under the same id in <c>content/people/people.json</c>.
/// </summary>
public sealed class CostumeData : IEquatable<CostumeData>
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>Name shown to the player.</summary>
    public required BilingualText costumeName { get; init; }
    public required CostumeSocket socket { get; init; }

    public Price price
    {
        get;
        init => field = value is { Coin: >= 0, Ticket: >= 0 } ? value : throw new FormatException("must not be below 0");
    }

    // What the piece adds to stats and skills when worn. May be negative.
    public IReadOnlyDictionary<StatType, int> stats { get; init; } = new Dictionary<StatType, int>();
    public IReadOnlyDictionary<SkillType, int> skills { get; init; } = new Dictionary<SkillType, int>();

    public CostumeType type => socket switch
    {
        CostumeSocket.Rambut => CostumeType.Hair,
        CostumeSocket.Baju or CostumeSocket.Terusan => CostumeType.Dress,
        CostumeSocket.Outer => CostumeType.Outer,
        CostumeSocket.Celana or CostumeSocket.Rok => CostumeType.Pants,
        CostumeSocket.KaosKaki => CostumeType.Sock,
        CostumeSocket.Sepatu => CostumeType.Shoes,
        _ => throw new ArgumentOutOfRangeException(nameof(socket), socket, null),
    };

    /// <summary>Tab of the piece in the wardrobe and in the clothes shops.</summary>
    public CostumeCategory category => type.ToTab();

    public int this[StatType stat] => stats.GetValueOrDefault(stat);
    public int this[SkillType skill] => skills.GetValueOrDefault(skill);

    public bool Equals(CostumeData? other) => other is not null && id == other.id;
    public override bool Equals(object? other) => Equals(other as CostumeData);
    public override int GetHashCode() => id;
    public static bool operator ==(CostumeData? a, CostumeData? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(CostumeData? a, CostumeData? b) => !(a == b);

    public override string ToString() => name;
}
