using economy;
using localization;
using player;

namespace outfit;

/// <summary>
/// Something that she can wear, as authors wrote it down. Two pieces are the same when their ids are. How it looks
/// stands under its id in <c>people/people.json</c>.
/// </summary>
public sealed class CostumeData : IEquatable<CostumeData>
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>What the player reads.</summary>
    public required Wording costumeName { get; init; }
    public required CostumeSocket socket { get; init; }

    public Price price
    {
        get;
        init => field = value is { Coin: >= 0, Ticket: >= 0 } ? value : throw new FormatException("must not be below 0");
    }

    // What wearing it adds, or takes.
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

    /// <summary>Where she finds it in her wardrobe, and at the tailor's.</summary>
    public CostumeCategory category => (CostumeCategory)type;

    public int this[StatType stat] => stats.GetValueOrDefault(stat);
    public int this[SkillType skill] => skills.GetValueOrDefault(skill);

    public bool Equals(CostumeData? other) => other is not null && id == other.id;
    public override bool Equals(object? other) => Equals(other as CostumeData);
    public override int GetHashCode() => id;
    public static bool operator ==(CostumeData? a, CostumeData? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(CostumeData? a, CostumeData? b) => !(a == b);

    public override string ToString() => name;
}
