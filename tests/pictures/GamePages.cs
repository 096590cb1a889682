/*
 * Brings the running game into one state after another, so that each page can be pictured. A page
 * is a name and a build action, and the action runs only when the page is built. The pages share
 * one stage and one game, so they first pass through EnterMenu, which boots the game if needed and
 * brings it back to a clean main menu. Pages inside the game go on through StartAt, which begins a
 * new game and travels to a place. What a page changes afterwards, such as name, energy or
 * position, must come after StartAt, since StartAt begins anew.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using actor;
using ads;
using core;
using cutscene;
using economy;
using environment;
using flows;
using item;
using outfit;
using phone;
using save;
using screens;
using time;
using userInterface;

namespace pictures;

/// <summary>Pages that show the running game: menus, pop-ups and the HUD.</summary>
internal sealed class GamePages(Stage stage)
{
    /// <summary>
    /// Boot sets this and EnterMenu reads it, so a chosen page that skips "boot" still gets a
    /// booted game. Boot itself does not check it, which is why "boot" stands first in the list.
    /// </summary>
    private bool _isBooted;

    public ScreenshotPage[] All =>
    [
        new("boot", _ => Boot(), Seconds: 0.3f),
        new("menu", _ => EnterMenu()),
        new("settings", _ => TapInMenu("settings")),
        new("name", _ => TypePlayerName("Ayu")),
        new("name-refused", _ => TypePlayerName("Su")),
        new("message", _ => ShowPopUp(() =>
            ShowMessageRequest.Raise("Kamu tertidur sambil berdiri. Mang Pepeng mengantarmu pulang, juga sambil tidur."))),
        new("question", _ => ShowPopUp(() => AskQuestionRequest.Ask("Tidur sekarang? Eni sudah."))),
        new("sale", _ => ShowPopUp(() =>
            UISystem.GetPopUp<PopUpQuestion>().Set(
                "Jadi dijual, Neng?", Stack("Nasi Goreng", count: 5), 3, yes: Nothing, no: Nothing, close: Nothing))),
        new("got-item", _ => ShowPopUp(() => UISystem.GetPopUp<PopUpGetItem>()
            .Set(Item("Lobster", ItemQuality.Premium), 1, hint: "Koh Afen membeli semua yang pernah hidup di air."))),
        new("got-items", _ => ShowPopUp(() =>
            UISystem.GetPopUp<PopUpGetItem>().Set([(Item("Cabai"), 3), (Item("Tomat", ItemQuality.Bagus), 12), (Item("Jagung"), 1)]))),
        new("got-clothes", _ => ShowPopUp(() => UISystem.GetPopUp<PopUpGetItem>().Set(stage.Content.Get<CostumeData>("Atasan Kebaya")))),
        new("choices", _ => ShowPopUp(() => UISystem.GetPopUp<PopUpMenuButton>()
            .Set("Sudah malam.", close: null, ("Simpan & Tidur", Nothing), ("Tidur", Nothing), ("Simpan", Nothing)))),
        new("buffering", _ => ShowPopUp(() => BusyOverlayRequest.Raise(true))),
        new("saves-none", _ => ShowSaves(0)),
        new("saves-one", _ => ShowSaves(1)),
        new("saves-all", _ => ShowSaves(7)),
        new("menu-with-saves", _ => ReturnFromGame()),
        new("new-version", _ => ShowPopUp(() => UISystem.GetPopUp<PopUpVersionUpdate>().Set("1.4.0b", isUpdate: true))),
        new("new-version-after-beta", _ => ShowPopUp(() => UISystem.GetPopUp<PopUpVersionUpdate>().Set("1.4.0", isUpdate: false)),
            Seconds: 2.2f),
        new("boot-stopped", ShowBootError),
        new("hud", _ => StartAt("Area 2", "08:30")),
        new("phone", _ => OpenPhone("Ayu")),
        new("phone-long-name", _ => OpenPhone("Maharaniwati")),
        new("notification-noon", _ => ShowNotification("Area 2", "12:00", new Vector2(184, 140))),
        new("notification-night", _ => ShowNotification("Rumah Ibu", "21:00", new Vector2(560, 120))),
        new("bed", _ => GoToBed()),
        new("guide", _ => ShowGuides()),
        new("guide-indoors", _ => ShowGuideToExit()),
        new("first-step", _ => ShowGuideToBed(), Seconds: 5),
        new("by-keys", _ => SteerToDoor()),
        new("hud-evening", _ => ShowRainyEvening()),
        new("rain-begins", _ => ShowFirstMinuteOfRain(), Seconds: 0.35f),
    ];

    /// <summary>Begins a game without showing it, for pages that need its content and systems.</summary>
    public void StartGame()
    {
        // The menu is needed first, because it proves that booting is over. ToArray takes a
        // snapshot of the scenes, so unloading one cannot disturb the enumeration.
        EnterMenu();
        SystemRegistry.Load();
        foreach (Scene menu in stage.Scenes.Where(scene => scene.Name == "MainMenu").ToArray()) menu.Unload();
    }

    /// <summary>Begins a game at this place and time, with the values of the reference pictures.</summary>
    public void StartAt(string place, string time)
    {
        // Being in the main menu makes the loop below begin with PlayNewGame, so nothing from the
        // game of an earlier page is kept in play.
        EnterMenu();
        SystemLocator.CutsceneSystem.IsStoryEnabled = false; // cutscenes would wait for taps
        SceneData target = stage.Content.Get<SceneData>(place);
        // Asks again on each frame until the place is reached and input is enabled. The first
        // passes ask for a new game, and once the menu is gone, the later ones ask for the
        // journey. A request that comes too early is simply repeated.
        while (GLOBAL.CurrentScene != target || !SystemLocator.InputService.Enabled)
        {
            if (GLOBAL.InMainMenu) GLOBAL.App.PlayNewGame("Ayu");
            else GLOBAL.App.FastTravel(target);
            stage.StepFrames();
        }
        // Set only after arrival, so the picture shows this time and not the one at which the new
        // game or the journey ended.
        SystemLocator.GameClock.Set(Time.Parse(time), new Date(12, Month.Mar, 1));
        GLOBAL.Player.Energy = 78;
        GLOBAL.Player.SetCurrency(Currency.Money, 1250);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 12);
        // One call adds one piece, so a name is repeated for a higher count: 1 + 1 + 2 + 9 makes
        // 13 calls.
        string[] items = ["Joran Bambu", "Gembor", "Nasi Goreng", "Nasi Goreng", .. Enumerable.Repeat("Cabai", 9)];
        foreach (string item in items) SystemLocator.InventorySystem.AddItem(Item(item));
        // The first three villagers become senders of waiting chat messages. Each must have an
        // actor, since the result of FindActor is used without a check.
        foreach (NPCData sender in GLOBAL.Npcs.Take(3))
        {
            SystemLocator.NotificationState.ChatActors.Add(SystemLocator.ActorSystem.FindActor(sender)!);
        }
    }

    private static void Nothing() { }

    private IItem Item(string name, ItemQuality quality = ItemQuality.Biasa) =>
        ItemDatabase.CreateItem(stage.Content.Get<ItemData>(name), quality)!;

    /// <summary>
    /// Adds the pieces one by one to a bag with a single slot and returns that slot. The item must
    /// therefore stack at least as high as the count, here five portions.
    /// </summary>
    private InventorySlot Stack(string itemName, int count)
    {
        var bag = new Inventory(1);
        for (int i = 0; i < count; i++) bag.Add(Item(itemName));
        return bag.Slots[0];
    }

    private void Boot()
    {
        _isBooted = true;
        Booting.Start(stage);
        AdSystem.IsEnabled = false; // a banner would cover many pages
    }

    /// <summary>
    /// Leads from any state to a main menu without pop-ups. The order matters: quitting makes sense
    /// only when the boot scene is gone, and the pop-ups are closed last, by running their close
    /// buttons until none is found. No frame passes in that last loop, so a click has to remove its
    /// button at once.
    /// </summary>
    private void EnterMenu()
    {
        if (!_isBooted) Boot();
        while (stage.Scenes.Any(scene => scene.Name == "BootScene")) stage.StepFrames();
        while (!GLOBAL.InMainMenu) QuitToMainMenu();
        // The "buffering" page raises this overlay and leaves it up.
        BusyOverlayRequest.Raise(false);
        while (Has("close", out Button? close)) close.Clicked?.Invoke();
    }

    private void TapInMenu(string button)
    {
        // A name without a button of this type leaves the menu as it is, without an error.
        EnterMenu();
        if (Has(button, out UIButton? found)) found.Click();
    }

    private void TypePlayerName(string name)
    {
        TapInMenu("newGame");
        // Lets the click take effect before the first letter arrives.
        stage.StepFrames();
        foreach (char character in name) stage.Input.Type(character.ToString());
    }

    private void ShowPopUp(Action request)
    {
        // Must come before the request, since EnterMenu would close the pop-up or lower the
        // overlay again.
        EnterMenu();
        request();
    }

    private void ShowSaves(int count)
    {
        // No slot is ever emptied here, so the pages have to go from 0 through 1 to 7 saves.
        // Program deletes the data folder before each window size.
        EnterMenu();
        FillSaveSlots(count);
        UISystem.GetPopUp<UserFileView>().Set(onClick: null, allowDelete: false, canUserClose: true);
    }

    private void ReturnFromGame()
    {
        // The game is left only after the save is written, so EnterMenu really has to quit, and
        // the menu is shown as it looks after a return.
        StartAt("Area 2", "08:30");
        FillSaveSlots(count: 1);
        EnterMenu();
    }

    /// <summary>Fills this number of slots. Some names are long, and one contains markup.</summary>
    private void FillSaveSlots(int count)
    {
        // The index of the slot picks the name, so the count may be 7 at most.
        string[] names = ["Hari pertama", "Eni menang!", "W<b>WWW[WWW]W", "Kursi ke-300", "Sebelum nikah", "Nikah", "Maharaniwati Putri"];
        for (int i = 0; i < count; i++)
        {
            string player = i == 2 ? "WWWWWWWWWWWW" : "Ayu";
            // Slot, day and seconds follow from the index: the third save has index 2, day 14 and
            // second 14. Frames are stepped while the task runs, because nothing else drives the
            // game meanwhile.
            Task saving = UserFileService.Save(player, UserFileType.Local_0 + i,
                GLOBAL.UserId, new DateTime(2026, 3, 12 + i, 20, 15, 7 * i), names[i]);
            while (!saving.IsCompleted) stage.StepFrames();
        }
    }

    /// <summary>A rainy evening with little energy left.</summary>
    private void ShowRainyEvening()
    {
        EnterMenu();
        // The rain begins before the journey, so it is already falling on arrival.
        RainPage.StartRain(stage);
        StartAt("Area 1", "19:45");
        // StartAt sets 78, so the low value has to follow it.
        GLOBAL.Player.Energy = 16;
    }

    /// <summary>The first minute of rain, with the washing still on the line.</summary>
    private void ShowFirstMinuteOfRain()
    {
        StartAt("Area 1", "10:00");
        GLOBAL.Player.Position = new Vector2(560, 120) / WorldDrawable.DrawingUnits;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        // One frame passes in dry weather, so that the rain begins while the place is in view.
        stage.StepFrames();
        RainPage.StartRain(stage);
        // The clock was set before the rain began, so its listeners are called once more.
        GameEvents.RaiseTimeChanged();
    }

    private void OpenPhone(string name)
    {
        StartAt("Area 2", "08:30");
        // StartAt names the player "Ayu" in each new game, so another name can be set only now.
        GLOBAL.Player.SetName(name);
        UISystem.Panels.Push<GamePlayMenu>();
    }

    private void QuitToMainMenu()
    {
        // A page may have ended inside a mini-game, so that is left first. One call may not be
        // enough: EnterMenu repeats it until the menu is there.
        GLOBAL.App.QuitMiniGame();
        GLOBAL.App.ToMainMenu();
        stage.StepFrames();
    }

    /// <summary>Shows a floating text and a notification beside an object that can be used.</summary>
    private void ShowNotification(string place, string time, Vector2 playerPosition)
    {
        StartAt(place, time);
        // The position is given in the units of the drawings and divided into those of the world.
        GLOBAL.Player.Position = playerPosition / WorldDrawable.DrawingUnits;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        GLOBAL.Player.ShowFloatingText("<sprite=13> Kebugaran +2", sound: null);
        SystemLocator.UISystem.Notify("<b>Mang Pepeng</b>\nOjek siap. Aku juga, lima menit lagi.", stage.Pictures.Get("icons/chat"));
    }

    private void GoToBed()
    {
        StartAt("Rumah Ibu", "21:00");
        // Exactly one root object of this name may exist in all loaded scenes, or Single throws.
        SceneObject bed = stage.Scenes.SelectMany(scene => scene.Roots).Single(sceneObject => sceneObject.Name == "Bed");
        // The touch is handed to the bed directly, so no pointer has to be moved over it.
        bed.Get<WorldButton>()!.OnTouch(new Touch(TouchKind.Click, default));
    }

    /// <summary>Shows two direction guides: along the lane, and into the house behind the player character.</summary>
    private void ShowGuides()
    {
        StartAt("Area 1", "08:30");
        DirectionGuidePool.Set(stage.Content.Get<SceneData>("Toserba"), releaseOnArrival: true);
        DirectionGuidePool.Set(GLOBAL.MotherHouseScene, releaseOnArrival: true);
        // This step is in world units and relative to the place of arrival, unlike the divided
        // positions on other pages.
        GLOBAL.Player.Position -= new Vector2(2, 1);
    }

    private void ShowGuideToBed()
    {
        StartAt("Rumah Ibu", "20:30");
        GLOBAL.Player.Position = new Vector2(300, 60) / WorldDrawable.DrawingUnits;
        // No guide is set here, unlike in ShowGuides. The cutscene is only marked as complete, and
        // the rest is left to the game.
        SystemLocator.CutsceneSystem.SetComplete(stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.Now);
    }

    private void ShowGuideToExit()
    {
        StartAt("Rumah Ibu", "08:30");
        DirectionGuidePool.Set(stage.Content.Get<SceneData>("Area 1"), releaseOnArrival: true);
    }

    /// <summary>Shows the key for entering on the sign of a door.</summary>
    private void SteerToDoor()
    {
        StartAt("Area 1", "08:30");
        GLOBAL.Player.Position = GLOBAL.CurrentScene.gatesDic[GLOBAL.MotherHouseScene];
        // A real key press is used because the sign is to show a key. It is held for 20 frames, a
        // third of a second, and released so that it does not stay down on later pages.
        stage.Input.KeyDown(Key.D);
        stage.StepFrames(20);
        stage.Input.KeyUp(Key.D);
    }

    private void ShowBootError(Scene scene)
    {
        // The boot has succeeded by now, so the error is shown on a separate boot screen, which is
        // added to the scene of the page before ShowError is called.
        EnterMenu();
        var screen = new BootScreen(new UITheme(stage)) { Order = CanvasOrders.Boot };
        scene.Add("boot").Add(screen);
        screen.ShowError("Pelundi belum bisa dimulai, karena sebagian isinya hilang atau rusak. Coba pasang ulang, ya.");
    }

    /// <summary>
    /// False both when no element has this name and when it is of another type, and then found is
    /// null.
    /// </summary>
    private bool Has<T>(string name, [NotNullWhen(true)] out T? found) where T : Element =>
        (found = stage.Canvases.Find(name) as T) is not null;
}
