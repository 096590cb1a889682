using System.Collections;
using actor;
using core;
using localization;
using player;
using tovarine.util;

namespace outfit;

/// <summary>
/// The player's wardrobe: which clothes are owned and worn, and what they add to stats and skills. <see cref="CostumeLoadout"/>
/// decides what can be worn together.
/// </summary>
public sealed class CostumeSystem : IGameSystem
{
    private const int NoCostume = -1;

    private readonly List<CostumeData> _ownedCostumes = [];
    private readonly List<Outfit> _ownedOutfits = [];
    private Dictionary<int, CostumeData> _costumesById = [];
    private IReadOnlyList<Outfit> _allOutfits = [];

    /// <summary>
    /// Raised when the player gets the last piece of an outfit, and again by each <see cref="AddOutfit"/>. Not used by the game.
    /// </summary>
    public event Action<Outfit>? OutfitAdded;

    public string Alias => "CostumeSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Wardrobe;

    /// <summary>The slots that the wardrobe shows, in its order: all except hair.</summary>
    public static IReadOnlyList<CostumeType> WardrobeSlots { get; } =
        [CostumeType.Dress, CostumeType.Pants, CostumeType.Sock, CostumeType.Shoes, CostumeType.Outer];

    /// <summary>The owned clothes, in the order in which the player got them. Of the hairstyles, only the latest is among them.</summary>
    public IReadOnlyList<CostumeData> OwnedCostumes => _ownedCostumes;
    public IReadOnlyList<Outfit> OwnedOutfits => _ownedOutfits;

    public CostumeLoadout Loadout { get; } = new();

    private IEnumerable<CostumeData> EquippedWithoutHair => Loadout.Equipped.Where(static costume => costume.type != CostumeType.Hair);

    public IEnumerator Initialize()
    {
        ContentStore content = Stage.Current.Content;
        _costumesById = content.All<CostumeData>().ToDictionary(static costume => costume.id);
        _allOutfits = content.All<Outfit>();
        yield break;
    }

    /// <summary>Sum of what the worn clothes add. Hair doesn't count.</summary>
    public int GetBonus(StatType stat) => EquippedWithoutHair.Sum(costume => costume[stat]);
    public int GetBonus(SkillType skill) => EquippedWithoutHair.Sum(costume => costume[skill]);

    /// <summary>Sum of the points that a villager's taste gives to the worn clothes. Hair doesn't count.</summary>
    public int GetPoints(CostumePoint taste) => EquippedWithoutHair.Sum(taste.GetPoints);

    public CostumeData? GetEquipped(CostumeType type) => Loadout.GetEquipped(type);
    public void SetSlot(CostumeType type, CostumeData? costume) => Loadout.SetSlot(type, costume);

    /// <summary>Adds a piece to the wardrobe, and each outfit that it completes. A new hairstyle replaces the old one.</summary>
    public void AddCostume(CostumeData costume)
    {
        if (_ownedCostumes.Contains(costume)) return;

        AddOwned(costume);
        foreach (Outfit outfit in _allOutfits.Where(outfit => outfit.costumes.Contains(costume)))
        {
            if (_ownedOutfits.Contains(outfit) || !outfit.costumes.All(_ownedCostumes.Contains)) continue;

            _ownedOutfits.Add(outfit);
            OutfitAdded.RaiseSafely(outfit, Stage.Current.Log);
        }
    }

    public void AddOutfit(Outfit outfit)
    {
        foreach (CostumeData costume in outfit.costumes) AddCostume(costume);
        _ownedOutfits.AddUnique(outfit);
        OutfitAdded.RaiseSafely(outfit, Stage.Current.Log);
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
        Hair: GetEquippedId(CostumeType.Hair),
        Dress: GetEquippedId(CostumeType.Dress),
        Outer: GetEquippedId(CostumeType.Outer),
        Pants: GetEquippedId(CostumeType.Pants),
        Sock: GetEquippedId(CostumeType.Sock),
        Shoes: GetEquippedId(CostumeType.Shoes));

    /// <summary>
    /// Adds the saved clothes to those of a new game, and puts on what was worn. Clothes that no longer exist are left out.
    /// </summary>
    public void Load(SavedPart saved)
    {
        List<CostumeData> owned = [];
        foreach (int id in saved.ReadList<int>("costumes"))
        {
            if (_costumesById.GetValueOrDefault(id) is { } costume) owned.Add(costume);
            else saved.Skip($"there is no costume {id}");
        }
        foreach (CostumeData costume in owned.Except(_ownedCostumes)) AddOwned(costume);
        foreach (string name in saved.ReadList<string>("outfit"))
        {
            if (_allOutfits.FirstOrDefault(outfit => outfit.name == name) is { } outfit) _ownedOutfits.AddUnique(outfit);
            else saved.Skip($"there is no outfit {name}");
        }
        foreach (CostumeType type in Enum.GetValues<CostumeType>()) RestoreSlot(type, saved);
        RestoreHair(owned);
    }

    private void AddOwned(CostumeData costume)
    {
        if (costume.type == CostumeType.Hair) _ownedCostumes.RemoveAll(static owned => owned.type == CostumeType.Hair);
        _ownedCostumes.Add(costume);
    }

    private int GetEquippedId(CostumeType type) => GetEquipped(type)?.id ?? NoCostume;

    /// <summary>
    /// Adds the worn hairstyle to the owned ones. Older saves list all hairstyles that the player ever had, the last of which may not
    /// be the worn one, or none at all.
    /// </summary>
    private void RestoreHair(List<CostumeData> savedCostumes)
    {
        if (GetEquipped(CostumeType.Hair) is not { } worn || _ownedCostumes.Contains(worn)) return;

        bool hasSavedHair = savedCostumes.Exists(static costume => costume.type == CostumeType.Hair);
        if (!hasSavedHair || savedCostumes.Contains(worn)) AddOwned(worn);
    }

    /// <summary>Restores a slot. Hair can't be taken off, and a slot that the save doesn't contain stays as it is.</summary>
    private void RestoreSlot(CostumeType type, SavedPart saved)
    {
        if (saved.Read<int?>($"{type}", null) is not { } id) return;

        if (_costumesById.GetValueOrDefault(id) is { } costume && costume.type == type) Loadout.Equip(costume);
        else if (id != NoCostume) saved.Skip($"{id} cannot be worn as {type}");
        else if (type != CostumeType.Hair) Loadout.Unequip(type);
    }

    /// <summary>Saved form of the wardrobe: ids and names, and for each slot the id of the worn piece, or -1.</summary>
    public sealed record SerializeData(
        int[]? costumes, string[]? outfit, int? Hair, int? Dress, int? Outer, int? Pants, int? Sock, int? Shoes);
}
