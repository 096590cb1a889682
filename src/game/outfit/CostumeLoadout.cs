namespace outfit;

/// <summary>
/// The clothes that the player character wears, and the rules about what can be worn together. Events report each change, also when
/// a piece is taken off to make room.
/// </summary>
public sealed class CostumeLoadout
{
    private readonly CostumeData?[] _slots = new CostumeData?[Enum.GetValues<CostumeType>().Length];

    /// <summary>Raised when a piece was put on or taken off: with its slot, and with the new piece or null.</summary>
    public event Action<CostumeType, CostumeData?>? CostumeEquipped;

    /// <summary>Raised after <see cref="CostumeEquipped"/> if a piece was put on. Not used by the game.</summary>
    public event Action<CostumeType>? TypeEquipped;

    /// <summary>Raised after <see cref="CostumeEquipped"/> if a piece was taken off. Not used by the game.</summary>
    public event Action<CostumeType>? TypeUnequipped;

    /// <summary>The worn pieces, ordered by slot, from hair to shoes.</summary>
    public IEnumerable<CostumeData> Equipped => _slots.OfType<CostumeData>();

    /// <summary>
    /// What the player character has to put on before going out: a top, or trousers or a skirt. Null if nothing is missing.
    /// </summary>
    public CostumeType? Missing => GetEquipped(CostumeType.Dress) switch
    {
        null => CostumeType.Dress,
        { socket: not CostumeSocket.Terusan } when GetEquipped(CostumeType.Pants) is null => CostumeType.Pants,
        _ => null,
    };

    public CostumeData? GetEquipped(CostumeType type) => _slots[(int)type];

    /// <summary>Puts a piece on, and takes off those that can't be worn with it. Does nothing for null.</summary>
    public void Equip(CostumeData? costume)
    {
        if (costume is null || GetEquipped(costume.type) == costume) return;

        if (costume.socket == CostumeSocket.Terusan) Unequip(CostumeType.Pants);
        if (costume.type == CostumeType.Pants && GetEquipped(CostumeType.Dress) is { socket: CostumeSocket.Terusan })
        {
            Unequip(CostumeType.Dress);
        }
        Unequip(costume.type);
        _slots[(int)costume.type] = costume;
        CostumeEquipped.RaiseSafely(costume.type, costume, Stage.Current.Log);
        TypeEquipped.RaiseSafely(costume.type, Stage.Current.Log);
    }

    /// <summary>Replaces all clothes. The hairstyle stays if the new clothes have none.</summary>
    public void ChangeInto(IReadOnlyList<CostumeData> clothes)
    {
        foreach (CostumeData worn in Equipped.Where(static worn => worn.type != CostumeType.Hair).ToArray()) Unequip(worn.type);
        foreach (CostumeData costume in clothes) Equip(costume);
    }

    public void Equip(Outfit outfit)
    {
        foreach (CostumeData costume in outfit.costumes) Equip(costume);
    }

    public void Unequip(CostumeType type)
    {
        if (GetEquipped(type) is null) return;

        _slots[(int)type] = null;
        CostumeEquipped.RaiseSafely(type, null, Stage.Current.Log);
        TypeUnequipped.RaiseSafely(type, Stage.Current.Log);
    }

    /// <summary>Puts a piece on, always in the slot for its own type. If the piece is null, empties the given slot.</summary>
    public void SetSlot(CostumeType type, CostumeData? costume)
    {
        if (costume is null) Unequip(type);
        else Equip(costume);
    }

    /// <summary>Empties all slots between two games, without raising events, and removes all listeners.</summary>
    public void Clear()
    {
        Array.Clear(_slots);
        CostumeEquipped = null;
        TypeEquipped = TypeUnequipped = null;
    }
}
