using actor;
using screens;
using userInterface;

namespace pictures;

/// <summary>The overlay that is shown while the game is busy.</summary>
internal sealed class BusyIndicatorPage(UITheme theme, PersonPictures personPictures) : Canvas
{
    protected override void OnCreate()
    {
        new MainMenuBackground(Object.Scene, personPictures).Build(cameraX: 950);
        Root.Add(new BusyIndicator(theme)).IsBusy = true;
    }
}
