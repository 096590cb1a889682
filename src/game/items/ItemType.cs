namespace item;

/// <summary>What kind of thing it is. Saves and recipes know these names.</summary>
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
