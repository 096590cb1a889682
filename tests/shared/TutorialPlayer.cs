using System.Numerics;
using actor;
using core;
using environment;
using item;
using minigame;

namespace journeys;

/// <summary>
/// Follows a tutorial within a cutscene as a player would: presses new buttons, drags the highlighted items of the item bar, and
/// wins the mini-games. The caller steps the stage between two moves.
/// </summary>
/// <param name="stage">The stage on which the game runs.</param>
/// <param name="step">Advances the game by a frame.</param>
public sealed class Pupil(Stage stage, Action step)
{
    // Buttons that tutorials open, in any order. Each is pressed as soon as it appears.
    private static readonly string[] s_buttons =
        ["yes", "ok", "work", "Nasi Bungkus", "Keset Sandal", "make", "Baju", "Daster Bunga", "train"];

    // Limit for one move of a mini-game, in frames.
    private const int Patience = 7200;

    // How far ahead the position of the net is estimated.
    private const int FramesAhead = 15;

    private readonly HashSet<Widget> _pressed = [];

    /// <summary>Whether to fail in cooking and crafting.</summary>
    public bool IsClumsy { get; set; }

    /// <summary>Whether to use taps instead of drags.</summary>
    public bool OnlyTaps { get; set; }

    /// <summary>Makes one move. False if there is nothing to do at the moment.</summary>
    public bool Act()
    {
        _pressed.RemoveWhere(button => !stage.Canvases.CanReach(button)); // a reopened button counts as new
        if (s_buttons.Select(Find).FirstOrDefault(CanPress) is { } button)
        {
            _pressed.Add(button);
            Press(button.Name!);
            return true;
        }
        if (Play()) return true;
        if (!GLOBAL.App.IsBusy && !stage.Canvases.TakeFocus && FindSign() is { } sign)
        {
            MoveTo(stage.World.View.ToPixels(sign.Foot + new Vector2(0, 1)));
            Tap();
            return true;
        }
        if (stage.Canvases.Find("mirror") is not null && IsOffered("close")) // the clothes are chosen
        {
            Press("close");
            return true;
        }
        if (stage.Canvases.Find("strip") is not { } strip) return false;
        if (AllIn(strip).OfType<ItemSlotView>().FirstOrDefault(static view => view.IsZoomOn) is not { } thing) return false;

        if (OnlyTaps && Seek<GardenBeds>() is { IsAtWork: true }) return false; // another tap might lead elsewhere

        Vector2? water = thing.Item is ToolItem { toolData.toolType: ToolType.Fisher } ? Seek<FishingArea>()?.Object.Foot : null;
        Vector2 goal = water ?? Seek<GardenBeds>()?.FindWork(thing.Item!.Data) ?? GLOBAL.Player.Position + new Vector2(0, 1.5f);
        if (!OnlyTaps)
        {
            Drag(thing, goal);
            return true;
        }
        MoveTo(MiddleOf(thing));
        Tap();
        if (stage.Input.Chosen != thing) return true; // a tool works on the nearest target

        MoveTo(stage.World.View.ToPixels(goal));
        Tap();
        return true;
    }

    /// <summary>Makes all moves of a mini-game that is open. False if there is none.</summary>
    private bool Play()
    {
        bool isNew = IsOffered("play");
        if (isNew) Press("play");
        if (Seek<CraftingExecutor>() is { Gameplay.IsAnswering: true } bench)
        {
            int slip = IsClumsy ? 1 : 0;
            foreach (int tool in bench.Gameplay.AutoOrder.ToArray()) Press($"tool{(tool + slip) % bench.Gameplay.AutoOrder.Count}");
        }
        else if (Seek<CookingExecutor>() is { Mains: [{ IsPlaying: true } pan, ..] }) Cook(pan);
        else if (IsOffered("next")) Press("next"); // an explanation of the game
        else if (Seek<FishingMiniGame>() is { IsBegun: true, Bar: { IsCaught: false } bar }) Fish(bar);
        else return isNew;
        return true;
    }

    /// <summary>Drops one ingredient into the pan, at the right moment unless clumsy.</summary>
    private void Cook(Main pan)
    {
        for (int i = 0; i < Patience && pan.IsPlaying && !(pan.IsSliding && (IsClumsy || pan.X <= pan.FirstTarget.MidPos)); i++) step();
        stage.Input.KeyDown(Key.Space);
        step();
        stage.Input.KeyUp(Key.Space);
        step();
    }

    /// <summary>Fishes until the catch is landed or an explanation opens.</summary>
    private void Fish(FishingBar bar)
    {
        float before = bar.HookMiddle;
        for (int i = 0; i < Patience && !bar.IsCaught && !IsOffered("next"); i++)
        {
            float soon = bar.HookMiddle + (bar.HookMiddle - before) * FramesAhead;
            before = bar.HookMiddle;
            if (soon > bar.FishPosition) stage.Input.KeyDown(Key.Space);
            else stage.Input.KeyUp(Key.Space);
            step();
        }
        stage.Input.KeyUp(Key.Space);
        step();
    }

    private T? Seek<T>() where T : Component =>
        stage.Scenes.SelectMany(static place => place.Roots)
            .Select(static root => root.Get<T>()).FirstOrDefault(static found => found is not null);

    private void Press(string name)
    {
        if (Find(name) is not { } button) return;

        MoveTo(MiddleOf(button));
        Tap();
    }

    private static SceneObject? FindSign() => GLOBAL.PersistentScene.Roots.FirstOrDefault(static root => root.Name == "Tutorial marker");
    private bool IsOffered(string name) => Find(name) is { } button && stage.Canvases.CanReach(button);
    private Widget? Find(string name) => stage.Canvases.Find(name) as Widget;
    private bool CanPress(Widget? widget) => widget is not null && !_pressed.Contains(widget) && stage.Canvases.CanReach(widget);
    private static Vector2 MiddleOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
    private static IEnumerable<Element> AllIn(Element element) => element.Children.SelectMany(AllIn).Prepend(element);

    private void Drag(Element thing, Vector2 point)
    {
        MoveTo(MiddleOf(thing));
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
