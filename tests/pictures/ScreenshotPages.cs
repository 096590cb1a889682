/*
 * Puts all pages of the gallery into one ordered list, from which Program picks by name. Page
 * wraps content that needs no running game, while InGame begins a game first and creates its
 * content afterwards. The other page classes get StartAt from the shared GamePages and choose
 * place and time themselves. All pages are built on the same stage, so what one leaves behind,
 * such as rain, can reach those after it, and the order of the list matters.
 */
using actor;
using core;
using cutscene;
using environment;
using minigame;
using screens;
using time;
using userInterface;

namespace pictures;

/// <summary>All pages of the gallery: widgets, people and places, then the running game.</summary>
internal sealed class ScreenshotPages(Stage stage)
{
    /// <summary>
    /// Shared by the pages below, as are the pictures of people.
    /// </summary>
    private readonly UITheme _theme = new(stage);
    private readonly PersonPictures _personPictures = new(stage);
    /// <summary>
    /// One instance serves all pages, because it remembers whether the game is booted. A second one
    /// would boot the same stage again.
    /// </summary>
    private readonly GamePages _game = new(stage);

    /// <summary>
    /// Content must be loaded before this class is created, since the jobs are looked up here. Each
    /// of them becomes a page, such as "shift Barista".
    /// </summary>
    private readonly IEnumerable<string> _jobs = stage.Content.All<Work>().Select(static job => job.name);

    /// <summary>
    /// Reading this list creates the content of each plain page at once, even of those that Program
    /// then leaves out. The content of InGame pages waits until the page is built.
    /// </summary>
    public ScreenshotPage[] All =>
    [
        Page("widgets", new WidgetsPage(_theme)),
        Page("village", new VillagePage(_theme, _personPictures)),
        Page("steer", new JoystickPage(_theme, _personPictures)),
        Page("bag", new BagPage(_theme, _personPictures)),
        Page("busy-indicator", new BusyIndicatorPage(_theme, _personPictures)),
        Page("people", new PeoplePage(_theme, _personPictures)),
        .. new CrowdPages(_personPictures).All,
        Page("looks-talking", new LooksPage(_personPictures)),
        Page("walk", new WalkPage(_personPictures)),
        Page("font", new FontPage(_theme)),
        Page("posters", new PosterSheet("indonesia")),
        Page("posters-english", new PosterSheet("english")),
        Page("cut-out-overlay", new CutOutOverlayPage(_theme, _personPictures)),
        .. PlacePages,
        .. PlacePagesByHour,
        .. _game.All,
        .. LoadingScreenPages,
        InGame("behind-wall", () => new BehindWallPage(), seconds: 0.05f),
        InGame("behind-wall-faded", () => new BehindWallPage()),
        InGame("item-bar", () => new ItemBarPage(_theme, _personPictures, draggedSlot: 3)),
        InGame("item-bar-special", () => new ItemBarPage(_theme, _personPictures, draggedSlot: 0)),
        .. new DialogPages(stage, _game.StartAt).All,
        .. new CutscenePages(stage, _game.StartAt).All,
        .. new ShopPages(stage, _game.StartAt).All,
        .. new QuestPages(_game.StartAt).All,
        .. new PhonePages(stage, _game.StartAt).All,
        .. new PosterPages(stage, _game.StartAt).All,
        .. new RelationPages(stage, _game.StartAt).All,
        .. new ClothesPages(stage, _game.StartAt).All,
        .. new CookingAndCraftingPages(stage, _game).All,
        .. new HomePages(stage, _game.StartAt).All,
        .. new FishingPages(stage, _game.StartAt).All,
        .. new GardenPages(stage, _game.StartAt).All,
        .. new RecipePages(stage, _game.StartAt).All,
        .. FirstTimeHintPages,
        InGame("hearts", () => new HeartsPage(_theme)),
        InGame("wardrobe", () => new WardrobePage(_theme)),
        InGame("gestures", () => new GesturesPage()),
        InGame("dishes-begun", () => new DishesPage(ingredientCount: 1)),
        InGame("dishes", () => new DishesPage(ingredientCount: 4)),
        .. _jobs.Select(job => InGame($"shift {job}", () => new ShiftPage(job))),
        InGame("shift-tutorial", () => new ShiftPage("Cuci Piring", isTutorial: true)),
        InGame("shift-washed-up", () => new ShiftPage("Cuci Piring", hours: 7.5f), seconds: 10),
        InGame("shift-working", () => new ShiftPage("Cuci Piring", hours: 9), seconds: 4),
        InGame("shift-at-night", () => new ShiftPage("Pelayan Warteg", from: "20:00")),
        InGame("shift-resting", () => new ShiftPage("Asisten Gym", hours: 1.5f)),
        InGame("shift-closed", () => new ShiftPage("Barista", hours: 9)), // closed on Mondays
        InGame("shift-tired", () => new ShiftPage("Staf Balai", energy: 20, hours: 9)),
        InGame("jobs Cafe", () => new JobsPage("Cafe")),
        Page("mini-game-widgets", new MiniGameWidgetsPage(_theme)),
        InGame("faces", () => new FacesPage(_theme)),
        InGame("outfits", () => new OutfitsPage(_personPictures)),

        // These come last, since the rain goes on.
        Rain("rainy-noon", "Area 1", hour: 12),
        Rain("rainy-room", "Rumah Ibu", hour: 12),
        Rain("storm", "Area 1", hour: 19),
        Lightning(Rain("lightning", "Area 1", hour: 19)),
    ];

    /// <summary>
    /// Scenes without a layout have nothing to draw here and are left out.
    /// </summary>
    private IEnumerable<ScreenshotPage> PlacePages =>
        from place in stage.Content.All<SceneData>() where place.layout is not null select Page(place.name, new PlacePage(place));

    /// <summary>Panels with the hints that appear when they are opened for the first time.</summary>
    private IEnumerable<ScreenshotPage> FirstTimeHintPages =>
        from page in (ScreenshotPage[])
        [
            .. new ShopPages(stage, _game.StartAt).All,
            .. new ClothesPages(stage, _game.StartAt).All,
            .. new PhonePages(stage, _game.StartAt).All,
            .. new RecipePages(stage, _game.StartAt).All,
        ]
        where page.Name is "storage" or "shop-buy" or "haircut" or "phone-chat" or "phone-villager" or "recipe-book"
        select new ScreenshotPage($"{page.Name}-first-time", scene =>
        {
            // Building the page may call StartAt, which turns the story off, so the story can be
            // turned on only afterwards. The page gets a name of its own, such as
            // "shop-buy-first-time", so both versions can be chosen and drawn.
            page.Build(scene);
            SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        });

    /// <summary>
    /// Combines each of these places with each hour. The hour has two digits in the name, so 8
    /// becomes "08".
    /// </summary>
    private IEnumerable<ScreenshotPage> PlacePagesByHour =>
        from place in stage.Content.All<SceneData>()
        where place.id <= 5 // the places of the first day
        from hour in PlaceAtHourPage.Hours
        select Page($"{place.name} {hour:00}", new PlaceAtHourPage(place, hour, _personPictures));

    private IEnumerable<ScreenshotPage> LoadingScreenPages =>
        PlaceAtHourPage.Hours.Select(hour => new ScreenshotPage($"loading {hour:00}", scene =>
        {
            // StartGame suffices, since no place has to be reached. It also unloads the main menu,
            // which would otherwise stay loaded behind the loading screen.
            _game.StartGame();
            // Set before the screen is created, so that it finds the right hour from the
            // beginning.
            SystemLocator.GameClock.Set(new Time(hour, 0), Date.DayOne);
            scene.Add("loading").Add(new LoadingScreen(_theme));
        }, Seconds: 0.5f));

    /// <summary>
    /// The content exists already and is only added to the scene, so it must not rely on a running
    /// game.
    /// </summary>
    private static ScreenshotPage Page(string name, Component content) => new(name, scene => scene.Add(name).Add(content), Seconds: 2.5f);

    /// <summary>
    /// The place is looked up only when the page is built, after the game has begun.
    /// </summary>
    private ScreenshotPage Rain(string name, string place, int hour) =>
        InGame(name, () => new RainPage(stage.Content.Get<SceneData>(place), hour, _personPictures));

    /// <summary>Waits for the last flash of a lightning, the only one that lasts more than ten frames.</summary>
    private ScreenshotPage Lightning(ScreenshotPage page) => new(page.Name, scene =>
    {
        // The rain page is built as usual, but its 2.5 seconds are replaced by 0, so that the
        // picture is taken while the flash still lasts.
        page.Build(scene);
        int brightFrames = 0;
        while (brightFrames <= 10)
        {
            stage.StepFrames();
            // Counts bright frames in a row, and one dark frame sets the count back to 0. A flash
            // of 6 frames is thus passed over, while the eleventh bright frame in a row ends the
            // loop, about 0.18 seconds into the flash.
            brightFrames = stage.Frame.GlobalLight.R > 0.8f ? brightFrames + 1 : 0;
        }
    }, Seconds: 0);

    private ScreenshotPage InGame(string name, Func<Component> content, float seconds = 2.5f) => new(name, scene =>
    {
        // The game must run before content() is called, because the constructors of such pages may
        // already ask for its systems.
        _game.StartGame();
        scene.Add(name).Add(content());
    }, seconds);
}
