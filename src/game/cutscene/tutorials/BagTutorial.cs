using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using pawn;
using userInterface;

namespace cutscene;

/// <summary>
/// Tutorial for the bag: the player opens it for the first time and closes it again. Until it is open, the village is dimmed.
/// </summary>
internal sealed class BagTutorial : Canvas
{
    private const float Dimness = 0.45f;

    // Duration and strength of the bag button's pulse.
    private const float BeatSeconds = 1.1f, Growth = 0.14f;

    // Width of the bag button at the left end of the item bar.
    private const float BagWidth = 176;

    private readonly Button _dark;
    private readonly PlayerBagView _things;

    private BagTutorial(UITheme theme)
    {
        _dark = new Button { Width = Length.Fill, Height = Length.Fill, Children = [new Fill(theme.Color("ink").Fade(Dimness))] };
        _things = new PlayerBagView(theme);
        // Covers the slots, so that only the bag button reacts.
        _things.Add(new Button { X = BagWidth, Width = PlayerBagView.FixedWidth - BagWidth, Height = PlayerBagView.FixedHeight });
        Order = CanvasOrders.Panels;
        TakesFocus = false;
        Children = [_dark, _things];
    }

    public static IEnumerator Play(GamePlayMode hands)
    {
        SceneObject home = GLOBAL.PersistentScene.Add("First bag");
        ILocomotion legs = GLOBAL.Player.Locomotion!;
        legs.Freeze(); // or the arrow keys would still work
        try
        {
            home.Add(new BagTutorial(Stage.Current.Theme));
            yield return Wait.Until(static () => UISystem.HasOpenPanel);
            hands.Banner = ""; // it would cover the close button
            yield return Wait.Until(static () => !UISystem.HasOpenPanel);
        }
        finally
        {
            home.Destroy();
            legs.Unfreeze();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _things.Set(SystemLocator.InventorySystem.BagSlots);
    }

    protected override void OnUpdate()
    {
        _dark.IsVisible = _things.IsVisible = !UISystem.HasOpenPanel;
        float beat = 0.5f - 0.5f * MathF.Cos((float)(Stage.Now / BeatSeconds % 1) * MathF.Tau);
        Stage.Canvases.Find("openBag")?.Scale = new Vector2(1 + Growth * beat);
    }

    protected override void OnDisable()
    {
        _things.Unset();
        base.OnDisable();
    }
}
