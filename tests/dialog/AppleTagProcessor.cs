namespace dialog.tests;

/// <summary>Text processor that replaces the tag of a requested item with an apple.</summary>
internal sealed class AppleTagProcessor : ISubstitutionTextProcessor
{
    public string ReplaceTag(string tag) => tag == "[itemquest]" ? "Apel" : tag;
}
