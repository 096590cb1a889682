namespace item;

/// <summary>Category of an item. Saves and recipes use these names.</summary>
public enum ItemType
{
    None,
    Spesial,
    Makanan,
    SeafoodKecil,
    SeafoodMedium,
    SeafoodBesar,
    IkanKecil,
    IkanMedium,
    IkanBesar,
    Buah,
    Sayur,
    Bibit,
    DressUpItem,
    RongsokKulitKecil,
    RongsokKulitBesar,
    RongsokKaretKecil,
    RongsokKaretBesar,
    RongsokLogamKecil,
    RongsokLogamBesar,
    GridObject,
    Tool,
    Scripted,
}
