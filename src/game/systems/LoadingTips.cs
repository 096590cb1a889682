namespace core;

/// <summary>What the village is busy with while the game loads.</summary>
public static class LoadingTips
{
    private static readonly string[] All =
    [
        "Mempersiapkan kebun",
        "Stok ulang etalase Warteg Bu Nina",
        "Merias para aktor",
        "Mengecek tanaman",
        "Membangunkan Mang Pepeng",
        "Menghapal naskah",
        "Membereskan rumah ibu",
    ];

    public static string Random() => Stage.Current.Chance.Pick(All);
}
