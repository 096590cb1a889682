/*
 * Checks that TypeOf resolves only the names listed in the Kinds of its base type, so that a name
 * like System.IO.File gives no type.
 */
namespace tovarine.util.tests;

public sealed class TypeOfTests
{
    /// <summary>
    /// The lookup respects case, so "Map" misses the key "map". An unknown or null name does not
    /// throw here: it gives a null type.
    /// </summary>
    [Theory]
    [InlineData("map", typeof(Map))]
    [InlineData("Map", null)]
    [InlineData("System.IO.File", null)]
    [InlineData(null, null)]
    public void Content_can_choose_only_types_with_a_name(string? name, Type? expected)
    {
        var panel = new TypeOf<Panel>(name);

        Assert.Equal(expected, panel.ToType());
        Assert.Equal(expected is null, panel.IsUnresolved);
    }

    [Fact]
    public void Type_without_a_name_is_refused()
    {
        TypeOf<Panel> map = typeof(Map);
        Assert.Equal("map", map.name);
        Assert.Throws<ArgumentException>(() => map = typeof(Secret));
    }

    [Fact]
    public void Misspelled_type_name_is_reported_with_the_valid_ones() =>
        Assert.Contains("map", Assert.Throws<FormatException>(() => TypeOf.Parse<Panel>("Mapp")).Message);

    private abstract class Panel : INamedKinds
    {
        public static IReadOnlyDictionary<string, Type> Kinds { get; } = new Dictionary<string, Type> { ["map"] = typeof(Map) };
    }

    private sealed class Map : Panel;
    /// <summary>
    /// Derives from Panel but is left out of Kinds, which is what makes its conversion throw.
    /// </summary>
    private sealed class Secret : Panel;
}
