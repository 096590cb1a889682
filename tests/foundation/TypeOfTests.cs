namespace tovarine.util.tests;

public sealed class TypeOfTests
{
    [Theory]
    [InlineData("map", typeof(Map))]
    [InlineData("Map", null)]
    [InlineData("System.IO.File", null)]
    [InlineData(null, null)]
    public void Content_reaches_only_the_kinds_that_have_a_name(string? name, Type? expected)
    {
        var panel = new TypeOf<Panel>(name);

        Assert.Equal((expected, expected is null), (panel.ToType(), panel.IsUnresolved));
    }

    [Fact]
    public void A_kind_without_a_name_cannot_be_chosen()
    {
        TypeOf<Panel> map = typeof(Map);
        Assert.Equal("map", map.name);
        Assert.Throws<ArgumentException>(() => map = typeof(Secret));
    }

    [Fact]
    public void An_author_who_misspells_a_kind_reads_which_there_are() =>
        Assert.Contains("map", Assert.Throws<FormatException>(() => TypeOf.Parse<Panel>("Mapp")).Message);

    private abstract class Panel : INamedKinds
    {
        public static IReadOnlyDictionary<string, Type> Kinds { get; } = new Dictionary<string, Type> { ["map"] = typeof(Map) };
    }

    private sealed class Map : Panel;
    private sealed class Secret : Panel;
}
