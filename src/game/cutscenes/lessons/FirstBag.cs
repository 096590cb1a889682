using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using pawn;
using userInterface;

namespace cutscene;

/// <summary>
/// She opens her bag for the first time, and sees what is in it. All else lies in the dark until she has closed it again.
/// </summary>
internal sealed class FirstBag : Canvas
{
    private const float Dimness = 0.45f;

    // The bag grows and shrinks until she takes it.
    private const float BeatSeconds = 1.1f, Growth = 0.14f;

    // The bag leans on this end of the strip.
    private const float BagWidth = 176;

    private readonly Button _dark;
    private readonly PlayerBagView _things;

    private FirstBag(Kit kit)
    {
        _dark = new Button { Width = Length.Fill, Height = Length.Fill, Children = [new Fill(kit.Color("ink").Fade(Dimness))] };
        _things = new PlayerBagView(kit);
        // What is in it she can touch when it is open.
        _things.Add(new Button { X = BagWidth, Width = PlayerBagView.Wide - BagWidth, Height = PlayerBagView.High });
        Order = CanvasOrders.Panels;
        TakesFocus = false;
        Children = [_dark, _things];
    }

    public static IEnumerator Play(GamePlayMode hands)
    {
        SceneObject home = GLOBAL.PersistentScene.Add("First bag");
        ILocomotion legs = GLOBAL.Player.Locomotion!;
        legs.Freeze(); // keys would lead her about in the dark
        try
        {
            home.Add(new FirstBag(Stage.Current.Kit));
            yield return Wait.Until(static () => UISystem.HasOpenPanel);
            hands.Banner = ""; // it would lie over the button that closes the bag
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
