namespace shared;

/// <summary>Items that tests use, by their names in the content. Buttons for an item have the same name.</summary>
internal static class ItemNames
{
    public const string WateringCan = "Gembor";
    public const string Shears = "Gunting Tanaman";
    public const string BambooRod = "Joran Bambu";
    public const string WoodenRod = "Joran Kayu";
    public const string BestRod = "Joran Pusaka";

    public const string WaterSpinachSeed = "Bibit Kangkung";
    public const string SpinachSeed = "Bibit Bayam";
    public const string ChilliSeed = "Bibit Cabai";
    public const string MixedSeed = "Bibit Campur";

    public const string Apple = "Apel";
    public const string Banana = "Pisang";
    public const string Chicken = "Ayam";
    public const string Coconut = "Kelapa";
    public const string Egg = "Telur";
    public const string Flour = "Tepung";
    public const string Minnow = "Wader";
    public const string Onion = "Bawang";
    public const string Rice = "Beras";
    public const string Tempeh = "Tempe";

    public const string BurntDish = "Masakan Gosong";
    public const string ChickenCurry = "Opor Ayam";
    public const string FriedBanana = "Pisang Goreng";
    public const string Fritter = "Gorengan";
    public const string Omelette = "Telur Dadar";
    public const string PackedRice = "Nasi Bungkus";

    public const string BrokenItem = "Barang Rusak";
    public const string Flashlight = "Senter";
    public const string Notebook = "Buku Tulis";
    public const string OldSandal = "Sandal Sebelah";
    public const string PlasticChair = "Kursi Plastik";
    public const string SandalDoormat = "Keset Sandal";
    public const string Soap = "Sabun Colek";

    /// <summary>Bigger bags, which unlock slots.</summary>
    public const string Basket = "Tas Anyam", Backpack = "Tas Gunung";
}
