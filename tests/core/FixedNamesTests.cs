using System.Reflection;

namespace core.tests;

/// <summary>Names that must not change, although the compiler would allow it.</summary>
public sealed class FixedNamesTests
{
    private const BindingFlags AllMembers =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Each line holds a type and its fixed members: "Fact: Encounter id name".</summary>
    [Fact]
    public void Types_and_members_with_fixed_names_exist()
    {
        ILookup<string, Type> types = typeof(GLOBAL).Assembly.GetTypes().ToLookup(static type => type.Name.Split('`')[0]);
        IEnumerable<string[]> entries = File.ReadLines(Path.Combine(Repository.Folder, "tests", "core", "fixed-names.txt"))
            .Where(static line => !line.StartsWith('#'))
            .Select(static line => line.Split([':', ' '], StringSplitOptions.RemoveEmptyEntries));

        Assert.Empty(
            from entry in entries
            let found = types[entry[0]].SelectMany(static type => type.GetMembers(AllMembers)).Select(static member => member.Name)
            from name in types.Contains(entry[0]) ? entry[1..].Except(found) : [""]
            select $"{entry[0]}.{name}");
    }
}
