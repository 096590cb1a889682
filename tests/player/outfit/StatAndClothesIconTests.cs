/*
 * Checks that the icon look-ups give every type of clothes a picture of its own, and give null for
 * values outside their enums.
 */
using core;
using player;

namespace outfit.tests;

/// <summary>Icons of clothes, stats and skills by their type.</summary>
public sealed class StatAndClothesIconTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public StatAndClothesIconTests()
    {
        _testStage.StartProgram();
        SystemRegistry.Load();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Each_type_of_clothes_has_its_own_icon()
    {
        CostumeType[] types = Enum.GetValues<CostumeType>();
        // OfType drops missing icons and Distinct merges shared ones, so either makes the count
        // smaller than the number of types.
        Assert.Equal(types.Length, types.Select(static type => type.CostumeTypeIcon()).OfType<Picture>().Distinct().Count());
    }

    [Fact]
    public void Unknown_types_have_no_icon()
    {
        // Must stay outside all three enums; a type that takes this value needs another number
        // here.
        const int unknown = 9;
        Assert.Null(((CostumeType)unknown).CostumeTypeIcon());
        Assert.Null(((StatType)unknown).StatIcon());
        Assert.Null(((SkillType)unknown).SkillIcon());
    }
}
