using System.Numerics;
using actor;
using core;
using environment;
using item;
using minigame;

namespace shared;

/// <summary>
/// Follows a tutorial within a cutscene as a player would: presses new buttons, drags the highlighted items of the item bar, and
/// wins the mini-games. The caller steps the stage between two moves.
/// </summary>
/// <param name="stage">The stage on which the game runs.</param>
/// <param name="step">Advances the game by a frame.</param>
public sealed class TutorialPlayer(Stage stage, Action step)
{
    // Buttons that tutorials open, in any order. Each is pressed as soon as it appears.
    private static readonly string[] s_buttons =
        ["yes", "ok", "work", "Nasi Bungkus", "Keset Sandal", "make", "Baju", "Daster Bunga", "train"];

    // Limit for one move of a mini-game, in frames.
    private const int MaxFramesPerMove = 7200;

    // How far ahead the position of the net is estimated.
    private const int FramesAhead = 15;

    private readonly HashSet<Widget> _pressed = [];

    /// <summary>Whether to fail in cooking and crafting.</summary>
    public bool FailsMiniGames { get; set; }

    /// <summary>Whether to use taps instead of drags.</summary>
    public bool OnlyTaps { get; set; }

    /// <summary>Makes one move. False if there is nothing to do at the moment.</summary>
    public bool MakeMove()
    {
        _pressed.RemoveWhere(button => !stage.Canvases.CanReach(button)); // a reopened button counts as new
        if (s_buttons.Select(Find).FirstOrDefault(CanPress) is { } button)
        {
            _pressed.Add(button);
            Press(button.Name!);
            return true;
        }
        if (PlayMiniGame()) return true;
        if (!GLOBAL.App.BlocksPlayer && !stage.Canvases.HasOpenScreen && FindMarker() is { } marker)
        {
            MoveTo(stage.World.View.ToPixels(marker.Position2D + new Vector2(0, 1)));
            Tap();
            return true;
        }
        if (stage.Canvases.Find("mirror") is not null && CanUse("close")) // the clothes are chosen
        {
            Press("close");
            return true;
        }
        return UseHighlightedItem();
    }

    /// <summary>Uses the item that the tutorial highlights in the item bar, on its target in the world. False if there is none.</summary>
    private bool UseHighlightedItem()
    {
        if (stage.Canvases.Find("itemBar") is not { } itemBar) return false;
        if (SelfAndDescendants(itemBar).OfType<ItemSlotView>().FirstOrDefault(static view => view.IsPulsing) is not { } slot) return false;

        if (OnlyTaps && FindComponent<GardenBeds>() is { HasTasks: true }) return false; // another tap might lead elsewhere

        bool isFishingRod = slot.Item is ToolItem { toolData.toolType: ToolType.Fisher };
        Vector2 target = (isFishingRod ? FindComponent<FishingArea>()?.Object.Position2D : null)
            ?? FindComponent<GardenBeds>()?.FindTargetPosition(slot.Item!.Data)
            ?? GLOBAL.Player.Position + new Vector2(0, 1.5f);
        if (!OnlyTaps)
        {
            Drag(slot, target);
            return true;
        }
        MoveTo(CenterOf(slot));
        Tap();
        if (stage.Input.SelectedItem != slot) return true; // a tool works on the nearest target

        MoveTo(stage.World.View.ToPixels(target));
        Tap();
        return true;
    }

    /// <summary>Makes all moves of a mini-game that is open. False if there is none.</summary>
    private bool PlayMiniGame()
    {
        bool isNew = CanUse("play");
        if (isNew) Press("play");
        if (FindComponent<CraftingExecutor>() is { Gameplay.IsAnswering: true } crafting)
        {
            int offset = FailsMiniGames ? 1 : 0;
            foreach (int tool in crafting.Gameplay.Sequence.ToArray()) Press($"tool{(tool + offset) % crafting.Gameplay.Sequence.Count}");
        }
        else if (FindComponent<CookingExecutor>() is { Pans: [{ IsPlaying: true } pan, ..] }) Cook(pan);
        else if (CanUse("next")) Press("next"); // an explanation of the game
        else if (FindComponent<FishingMiniGame>() is { HasBegun: true, Bar: { IsCaught: false } bar }) Fish(bar);
        else return isNew;
        return true;
    }

    /// <summary>Drops one ingredient into the pan: at the right moment, or too early if the game should fail.</summary>
    private void Cook(Main pan)
    {
        for (int i = 0; i < MaxFramesPerMove && pan.IsPlaying && !ShouldDrop(); i++) step();
        stage.Input.KeyDown(Key.Space);
        step();
        stage.Input.KeyUp(Key.Space);
        step();

        bool ShouldDrop() => pan.IsSliding && (FailsMiniGames || pan.X <= pan.PerfectZone.MidPos);
    }

    /// <summary>Fishes until the catch is landed or an explanation opens.</summary>
    private void Fish(FishingBar bar)
    {
        float previousCenter = bar.NetCenter;
        for (int i = 0; i < MaxFramesPerMove && !bar.IsCaught && !CanUse("next"); i++)
        {
            float expectedCenter = bar.NetCenter + (bar.NetCenter - previousCenter) * FramesAhead;
            previousCenter = bar.NetCenter;
            if (expectedCenter > bar.FishPosition) stage.Input.KeyDown(Key.Space);
            else stage.Input.KeyUp(Key.Space);
            step();
        }
        stage.Input.KeyUp(Key.Space);
        step();
    }

    private T? FindComponent<T>() where T : Component =>
        stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static root => root.Get<T>()).FirstOrDefault(static component => component is not null);

    private void Press(string name)
    {
        if (Find(name) is not { } button) return;

        MoveTo(CenterOf(button));
        Tap();
    }

    private static SceneObject? FindMarker() => GLOBAL.PersistentScene.Roots.FirstOrDefault(static root => root.Name == "Tutorial marker");
    private bool CanUse(string name) => Find(name) is { } button && stage.Canvases.CanReach(button);
    private Widget? Find(string name) => stage.Canvases.Find(name) as Widget;
    private bool CanPress(Widget? widget) => widget is not null && !_pressed.Contains(widget) && stage.Canvases.CanReach(widget);
    private static Vector2 CenterOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
    private static IEnumerable<Element> SelfAndDescendants(Element element) =>
        element.Children.SelectMany(SelfAndDescendants).Prepend(element);

    private void Drag(Element element, Vector2 point)
    {
        MoveTo(CenterOf(element));
        stage.Input.Press();
        step();
        MoveTo(stage.Input.Pointer - new Vector2(0, 50));
        MoveTo(stage.World.View.ToPixels(point));
        stage.Input.Release();
        step();
    }

    private void Tap()
    {
        stage.Input.Press();
        step();
        stage.Input.Release();
        step();
    }

    private void MoveTo(Vector2 pixels)
    {
        stage.Input.MovePointer(pixels);
        step();
    }
}
