using System.Collections;
using actor;
using core;
using localization;
using player;
using tovarine.util;

namespace outfit;

/// <summary>
/// Her wardrobe: what she owns, what she wears and what that adds to her. The front door of this folder. Read
/// <see cref="CostumeLoadout"/> next: it knows what can be worn together.
/// </summary>
public sealed class CostumeSystem : IGameSystem
{
    private const int NoPiece = -1;

    private readonly List<CostumeData> _ownedCostumes = [];
    private readonly List<Outfit> _ownedOutfits = [];
    private Dictionary<int, CostumeData> _costumesById = [];
    private IReadOnlyList<Outfit> _allOutfits = [];

    /// <summary>She owns a whole outfit. It is told again when she gets the same one as a whole.</summary>
    public event Action<Outfit>? OutfitAdded;

    public string Alias => "CostumeSystem";
    public LocalizeString Keeps => LeftOutTexts.Wardrobe;

    /// <summary>Where she wears what, but for her hair: from head to toe, and what she wears over it last.</summary>
    public static IReadOnlyList<CostumeType> Places { get; } =
        [CostumeType.Dress, CostumeType.Pants, CostumeType.Sock, CostumeType.Shoes, CostumeType.Outer];

    /// <summary>In the order in which she got them.</summary>
    public IReadOnlyList<CostumeData> OwnedCostumes => _ownedCostumes;
    public IReadOnlyList<Outfit> OwnedOutfits => _ownedOutfits;

    public CostumeLoadout Loadout { get; } = new();

    public IEnumerator Initialize()
    {
        ContentStore content = Stage.Current.Content;
        _costumesById = content.All<CostumeData>().ToDictionary(static costume => costume.id);
        _allOutfits = content.All<Outfit>();
        yield break;
    }

    /// <summary>What all that she wears adds. Her hair never counts.</summary>
    public int GetBonus(StatType stat) => Counted.Sum(costume => costume[stat]);
    public int GetBonus(SkillType skill) => Counted.Sum(costume => costume[skill]);

    /// <summary>How much somebody likes it.</summary>
    public int GetPoints(CostumePoint taste) => Counted.Sum(taste.GetPoints);

    public CostumeData? GetEquipped(CostumeType type) => Loadout.GetEquipped(type);
    public void SetSlot(CostumeType type, CostumeData? costume) => Loadout.SetSlot(type, costume);

    /// <summary>Puts it into her wardrobe. A new hair style replaces the old one: she has one head.</summary>
    public void AddCostume(CostumeData costume)
    {
        if (_ownedCostumes.Contains(costume)) return;

        Keep(costume);
        foreach (Outfit outfit in _allOutfits)
        {
            if (!outfit.costumes.Contains(costume) || !outfit.costumes.All(_ownedCostumes.Contains) || _ownedOutfits.Contains(outfit))
            {
                continue;
            }
            _ownedOutfits.Add(outfit);
            OutfitAdded.Tell(outfit, Stage.Current.Log);
        }
    }

    public void AddOutfit(Outfit outfit)
    {
        foreach (CostumeData costume in outfit.costumes) AddCostume(costume);
        _ownedOutfits.AddUnique(outfit);
        OutfitAdded.Tell(outfit, Stage.Current.Log);
    }

    public void NewGame()
    {
        Clear();
        Outfit outfit = GLOBAL.PlayerData.startingOutfit;
        AddOutfit(outfit);
        Loadout.Equip(outfit);
    }

    public void Clear()
    {
        _ownedCostumes.Clear();
        _ownedOutfits.Clear();
        Loadout.Clear();
    }

    public object Save() => new SerializeData(
        [.. _ownedCostumes.Select(static costume => costume.id)],
        [.. _ownedOutfits.Select(static outfit => outfit.name)],
        Hair: IdIn(CostumeType.Hair),
        Dress: IdIn(CostumeType.Dress),
        Outer: IdIn(CostumeType.Outer),
        Pants: IdIn(CostumeType.Pants),
        Sock: IdIn(CostumeType.Sock),
        Shoes: IdIn(CostumeType.Shoes));

    /// <summary>Adds what she owned to what every game begins with, and dresses her again. What no longer exists is left out.</summary>
    public void Load(SavedPart saved)
    {
        List<CostumeData> owned = [];
        foreach (int id in saved.ReadList<int>("costumes"))
        {
            if (_costumesById.GetValueOrDefault(id) is { } costume) owned.Add(costume);
            else saved.LeaveOut($"there is no costume {id}");
        }
        foreach (CostumeData costume in owned.Except(_ownedCostumes)) Keep(costume);
        foreach (string name in saved.ReadList<string>("outfit"))
        {
            if (_allOutfits.FirstOrDefault(outfit => outfit.name == name) is { } outfit) _ownedOutfits.AddUnique(outfit);
            else saved.LeaveOut($"there is no outfit {name}");
        }
        foreach (CostumeType type in Enum.GetValues<CostumeType>()) Wear(type, saved);
        // Older saves name every style that she ever had, or none: the one on her head is hers.
        if (GetEquipped(CostumeType.Hair) is not { } hair || _ownedCostumes.Contains(hair)) return;
        if (owned.Contains(hair) || owned.TrueForAll(static costume => costume.type != CostumeType.Hair)) Keep(hair);
    }

    private IEnumerable<CostumeData> Counted => Loadout.Equipped.Where(static costume => costume.type != CostumeType.Hair);

    private void Keep(CostumeData costume)
    {
        if (costume.type == CostumeType.Hair) _ownedCostumes.RemoveAll(static owned => owned.type == CostumeType.Hair);
        _ownedCostumes.Add(costume);
    }

    private int IdIn(CostumeType type) => GetEquipped(type)?.id ?? NoPiece;

    /// <summary>She can take off everything but her hair. A slot that the save does not know stays as it is.</summary>
    private void Wear(CostumeType type, SavedPart saved)
    {
        if (saved.Read<int?>($"{type}", null) is not { } id) return;

        if (_costumesById.GetValueOrDefault(id) is { } costume && costume.type == type) Loadout.Equip(costume);
        else if (id != NoPiece) saved.LeaveOut($"{id} cannot be worn as {type}");
        else if (type != CostumeType.Hair) Loadout.Unequip(type);
    }

    /// <summary>Its part of a save: ids and names, and for each slot the id of what she wears, -1 for nothing.</summary>
    public sealed record SerializeData(
        int[]? costumes, string[]? outfit, int? Hair, int? Dress, int? Outer, int? Pants, int? Sock, int? Shoes);
}
