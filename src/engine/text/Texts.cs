namespace engine;

/// <summary>All that texts share: fonts, and the small pictures that stand between words. Read <see cref="TextBlock"/> next.</summary>
public sealed class Texts
{
    private readonly Picture?[] _sprites = new Picture?[16];

    /// <summary>Says what <c>&lt;sprite=4&gt;</c> shows: 0 to 15.</summary>
    public void SetSprite(int number, Picture picture) => _sprites[number] = picture;
}
