using actor;
using online;

namespace asset;

/// <summary>
/// Full picture of a cutscene. While it isn't loaded, a small preview replaces it, which is also its thumbnail in the gallery.
/// </summary>
public sealed class CutsceneImageAsset : DownloadableAsset
{
    private Picture? _full;

    /// <summary>The person in whose section of the gallery the picture appears.</summary>
    public required ActorData owner { get; init; }

    /// <summary>The preview: a small part of the picture, included in the game.</summary>
    public required Picture defaultAsset { get; init; }

    /// <summary>
    /// Area of the preview in the full picture, in pixels. A cutscene starts with this part and then shows the whole.
    /// </summary>
    public required Rect firstView { get; init; }

    /// <summary>Whether the full picture is in memory.</summary>
    public bool IsFull => _full is not null;

    /// <summary>The full picture if it is loaded, else the preview.</summary>
    public Picture ResultAsset => _full ?? defaultAsset;

    public override BundleKind Bundle => BundleKind.SpriteBundle;

    internal override async Task<bool> Convert(byte[] file)
    {
        PictureStore pictures = Stage.Current.Pictures;
        if (await pictures.FromPhoto(name, file) is not { } full) return false;

        await pictures.Prepare([full], pixelsPerUnit: 1); // full size: cutscenes zoom in
        _full = full;
        return true;
    }

    internal override Task LoadDefault() => defaultAsset.LoadSpriteAsync();

    protected override void Unload()
    {
        if (_full is not null) PictureStore.Free(_full);
        _full = null;
    }
}
