/*
 * Puts the widgets at fixed positions on one plain ground: the titles for success and failure in
 * both sizes, the button, the light rays and a row of cats.
 */
using minigame;
using userInterface;

namespace pictures;

/// <summary>Widgets that all mini-games share: large titles, the round button, the cat, and the burst of light.</summary>
internal sealed class MiniGameWidgetsPage(UITheme theme) : Canvas
{
    protected override void OnCreate()
    {
        PictureStore pictures = Stage.Pictures;
        Fill ground = Root.Add(new Fill(Color.Hex("#8FCBD0")));
        // Shares x = 560 with the "Dapat!" title and is added before it, so the title lies on the
        // rays.
        ground.Add(new LightRays(pictures, 560, 600));
        ground.Add(new ResultTitle(theme, "Dapat!", 560, 320));
        ground.Add(new ResultTitle(theme, "Lepas...", 1320, 320, isFailure: true));
        ground.Add(new ResultTitle(theme, "Perfect", 560, 900, isSmall: true));
        ground.Add(new ResultTitle(theme, "Meleset", 900, 900, isFailure: true, isSmall: true));
        ground.Add(new RoundButton(theme, pictures.Get("icons/check"), "Siap", "Spasi") { X = 1579, Y = 796 });
        // Runs through the enum values from 0 to Sleepy, one cat every 160 units. A look added
        // after Sleepy would not appear.
        for (int i = 0; i <= (int)CatLook.Sleepy; i++) ground.Add(new WatchingCat(pictures, 960 + i * 160, 660) { Look = (CatLook)i });
    }
}
