using localization;

namespace relation;

/// <summary>What she reads of the villagers' hearts: the texts of <c>content/text/Relation.json</c>, by name.</summary>
internal static class RelationTexts
{
    public static LocalizeString GiftedAlready => Of(1, nameof(GiftedAlready));

    private static LocalizeString Of(int key, string name) => new(key, "Relation", name);
}
