/*
 * Show asks the album for the seen pictures, grouped by villager, and hands them to Fill, which
 * builds the column of villager slots. Choosing a slot runs ShowActorImages, which puts that
 * villager's pictures into the one shared photo list. A click on a photo goes to the full-screen
 * view, the last child after the phone. The stored dictionary links these steps, so Fill sets it
 * before it creates or selects a slot.
 */
using actor;
using asset;
using core;
using cutscene;
using time;
using userInterface;

namespace phone;

/// <summary>
/// Gallery app: the pictures of all cutscenes that the player has seen, by villager. A tap on a photo opens it in full screen.
/// </summary>
public sealed class GalleryView : ContentView
{
    private readonly WidePhone _phone;
    private readonly Column _villagers = new() { Spacing = 8 };
    private readonly VirtualList<CutsceneImageAsset, CutsceneView> _photos;
    private readonly Image _albumBackground;
    private readonly EmptyPage _emptyPage;
    private readonly ImageView _fullScreenView;
    private readonly UITheme _theme;
    private IReadOnlyDictionary<ActorData, List<CutsceneImageAsset>> _imagesByActor = new Dictionary<ActorData, List<CutsceneImageAsset>>();

    public GalleryView(UITheme theme)
    {
        _theme = theme;
        _fullScreenView = new ImageView(theme);
        // The list's factory reads the theme and the full-screen view from the fields, so both are
        // assigned before the list is created.
        _photos = CreatePhotoList();
        _albumBackground = new Image(theme.Picture("album"));
        _emptyPage = new EmptyPage(theme, PhoneTexts.NoPhotos);
        _phone = new WidePhone(theme, PhoneTexts.Gallery);
        var people = new ScrollArea { X = 12, Y = 12, Width = 164, Height = 856, Children = [_villagers] };
        _phone.Page.Children =
        [
            _albumBackground,
            people,
            new Scroller(theme, people) { X = 181, Y = 24, Width = 12, Height = 820 },
            _photos,
            new Scroller(theme, _photos) { X = 1659, Y = 16, Height = 800 },
            _emptyPage,
        ];
        Children = [theme.CreateBackdrop(), _phone, _fullScreenView];
    }

    public override void Show()
    {
        _phone.Time = GLOBAL.CurrentTime.ToString();
        Fill(Album.GetPicturesByVillager(SystemLocator.CutsceneSystem));
        base.Show();
        _phone.Rotate();
    }

    /// <summary>Shows these photos, starting with those of the first villager.</summary>
    public void Fill(IReadOnlyDictionary<ActorData, List<CutsceneImageAsset>> imagesByActor)
    {
        _imagesByActor = imagesByActor;
        // Owners without an actor in the village get no slot, though their pictures stay in the
        // dictionary: of five owners with two not found, three slots appear.
        _villagers.Children = [.. imagesByActor.Keys.Where(IsInVillage).Select(owner => new ActorSlot(_theme, owner, ShowActorImages))];
        // Counts slots, not pictures, so the empty page also appears when the filter has removed
        // each owner.
        _albumBackground.IsVisible = _villagers.Children.Count > 0;
        _emptyPage.IsVisible = !_albumBackground.IsVisible;
        if (_villagers.Children is [ActorSlot first, ..]) ShowActorImages(first.Actor);
    }

    public override void Hide()
    {
        // Closing also releases a loaded picture and changes the load number, so a download still
        // under way drops its result instead of showing it.
        _fullScreenView.Close();
        base.Hide();
    }

    private VirtualList<CutsceneImageAsset, CutsceneView> CreatePhotoList() =>
        new(() => new CutsceneView(_theme, _fullScreenView.Set), static (photo, asset) => photo.Set(asset))
        {
            X = 226,
            Y = 12,
            Width = 1432,
            Height = 860,
            Padding = new Edges(0, 4, 0, 8),
            RowHeight = 412,
            Spacing = 24,
            Columns = 2,
        };

    private static bool IsInVillage(ActorData owner) => SystemLocator.ActorSystem.FindActor(owner) is not null;

    private void ShowActorImages(ActorData owner)
    {
        foreach (ActorSlot slot in _villagers.Children.Cast<ActorSlot>()) slot.IsSelected = slot.Actor == owner;
        _photos.Offset = 0;
        // The indexer throws for an unknown key; owners come from slots, which Fill made from the
        // keys of this same dictionary.
        _photos.Items = _imagesByActor[owner];
    }
}
