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
    private const float PulseSeconds = 1.1f, PulseGrowth = 0.14f;

    // Width of the bag button at the left end of the item bar.
    private const float BagButtonWidth = 176;

    // Dims the village. A button, so that taps don't reach what is below.
    private readonly Button _overlay;
    private readonly PlayerBagView _itemBar;

    private BagTutorial(UITheme theme)
    {
        _overlay = new Button { Width = Length.Fill, Height = Length.Fill, Children = [new Fill(theme.Color("ink").Fade(Dimness))] };
        _itemBar = new PlayerBagView(theme);
        // Covers the slots, so that only the bag button reacts.
        _itemBar.Add(new Button
        {
            X = BagButtonWidth,
            Width = PlayerBagView.FixedWidth - BagButtonWidth,
            Height = PlayerBagView.FixedHeight,
        });
        Order = CanvasOrders.Panels;
        TakesFocus = false;
        Children = [_overlay, _itemBar];
    }

    public static IEnumerator Play(PlayerTask task)
    {
        SceneObject root = GLOBAL.PersistentScene.Add("Bag tutorial");
        ILocomotion locomotion = GLOBAL.Player.Locomotion!;
        locomotion.Freeze(); // or the arrow keys would still work
        try
        {
            root.Add(new BagTutorial(Stage.Current.Theme));
            yield return Wait.Until(static () => UISystem.HasOpenPanel);
            task.Banner = ""; // the banner would cover the close button
            yield return Wait.Until(static () => !UISystem.HasOpenPanel);
        }
        finally
        {
            root.Destroy();
            locomotion.Unfreeze();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _itemBar.Set(SystemLocator.InventorySystem.BagSlots);
    }

    protected override void OnUpdate()
    {
        _overlay.IsVisible = _itemBar.IsVisible = !UISystem.HasOpenPanel;
        float pulse = 0.5f - 0.5f * MathF.Cos((float)(Stage.Now / PulseSeconds % 1) * MathF.Tau);
        _itemBar.Find("openBag")?.Scale = new Vector2(1 + PulseGrowth * pulse);
    }

    protected override void OnDisable()
    {
        _itemBar.Unset();
        base.OnDisable();
    }
}
