using actor;
using screens;
using userInterface;

namespace pictures;

/// <summary>The overlay that is shown while the game is busy.</summary>
internal sealed class BusyPage(Kit kit, People people) : Canvas
{
    protected override void OnCreate()
    {
        new Lane(Object.Scene, people).Build(middle: 950);
        Root.Add(new BusySign(kit)).IsBusy = true;
    }
}
