namespace dialog.tests;

/// <summary>Somebody wants an apple, and his lines speak of it.</summary>
internal sealed class Wish : ISubstitutionTextProcessor
{
    public string ReplaceTag(string tag) => tag == "[itemquest]" ? "Apel" : tag;
}
