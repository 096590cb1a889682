namespace outfit;

/// <summary>What she wears now. Every change is told as it happens, also when a piece comes off to make room for another.</summary>
public sealed class CostumeLoadout
{
    private readonly CostumeData?[] _slots = new CostumeData?[Enum.GetValues<CostumeType>().Length];

    /// <summary>A piece has been put on, or the slot is empty now: then there is none.</summary>
    public event Action<CostumeType, CostumeData?>? CostumeEquipped;

    /// <summary>The same news by type alone, just after it.</summary>
    public event Action<CostumeType>? TypeEquipped;
    public event Action<CostumeType>? TypeUnequipped;

    /// <summary>All that she wears, hair first and shoes last.</summary>
    public IEnumerable<CostumeData> Equipped => _slots.OfType<CostumeData>();

    /// <summary>What nobody goes out without: a top, and trousers or a skirt below it. Null when she has it all on.</summary>
    public CostumeType? Missing => GetEquipped(CostumeType.Dress) switch
    {
        null => CostumeType.Dress,
        { socket: not CostumeSocket.Terusan } when GetEquipped(CostumeType.Pants) is null => CostumeType.Pants,
        _ => null,
    };

    public CostumeData? GetEquipped(CostumeType type) => _slots[(int)type];

    /// <summary>Puts it on, in place of whatever cannot be worn with it.</summary>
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
        CostumeEquipped.Tell(costume.type, costume, Stage.Current.Log);
        TypeEquipped.Tell(costume.type, Stage.Current.Log);
    }

    /// <summary>She wears this and nothing else. Without a hair style among it she keeps hers.</summary>
    public void ChangeInto(IReadOnlyList<CostumeData> clothes)
    {
        foreach (CostumeData old in Equipped.Where(static old => old.type != CostumeType.Hair).ToArray()) Unequip(old.type);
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
        CostumeEquipped.Tell(type, null, Stage.Current.Log);
        TypeUnequipped.Tell(type, Stage.Current.Log);
    }

    /// <summary>Puts a piece on, or takes off what she wears there when there is none.</summary>
    public void SetSlot(CostumeType type, CostumeData? costume)
    {
        if (costume is null) Unequip(type);
        else Equip(costume);
    }

    /// <summary>Forgets the last game, without a word to anybody: whoever listened has ended with it.</summary>
    public void Clear()
    {
        Array.Clear(_slots);
        CostumeEquipped = null;
        TypeEquipped = TypeUnequipped = null;
    }
}
