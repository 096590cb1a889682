using actor;
using online;

namespace asset;

/// <summary>
/// A full picture of a scene. Until it has come, and whenever it cannot, a small one is seen in its
/// place, which is also its photo in the gallery.
/// </summary>
public sealed class CutsceneImageAsset : DownloadableAsset
{
    private Picture? _full;

    /// <summary>Whose picture it is: it is found with his in the gallery.</summary>
    public required ActorData owner { get; init; }

    /// <summary>A small part of it, which comes with the game.</summary>
    public required Picture defaultAsset { get; init; }

    /// <summary>Where that lies in the full one, in pixels. A scene shows it first, and then all.</summary>
    public required Rect firstView { get; init; }

    /// <summary>It is in memory.</summary>
    public bool IsFull => _full is not null;

    /// <summary>What can be shown of it now.</summary>
    public Picture ResultAsset => _full ?? defaultAsset;

    public override BundleKind Bundle => BundleKind.SpriteBundle;

    internal override async Task<bool> Convert(byte[] file)
    {
        PictureStore pictures = Stage.Current.Pictures;
        if (await pictures.FromPhoto(name, file) is not { } full) return false;

        await pictures.Prepare([full], pixelsPerUnit: 1); // as sharp as it is: a scene shows parts of it large
        _full = full;
        return true;
    }

    internal override Task LoadDefault() => defaultAsset.LoadSpriteAsync();

    protected override void LetGo()
    {
        if (_full is not null) PictureStore.Free(_full);
        _full = null;
    }
}
