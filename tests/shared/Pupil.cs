using System.Numerics;
using actor;
using core;
using environment;
using item;

namespace journeys;

/// <summary>
/// Does what a lesson in the middle of a scene asks of her, as she would: presses what is new, and drags what beats on the
/// strip. Whoever has it play steps the stage between two moves.
/// </summary>
/// <param name="stage">Where she plays.</param>
/// <param name="step">Lets a frame pass.</param>
public sealed class Pupil(Stage stage, Action step)
{
    // What lessons open, in no order: she presses each as soon as she sees it.
    private static readonly string[] s_buttons = ["yes", "ok", "work", "Nasi Bungkus", "Baju", "Daster Bunga", "train"];

    private readonly HashSet<Widget> _pressed = [];

    /// <summary>Makes one move. False when there is nothing for her to do at the moment.</summary>
    public bool Act()
    {
        if (s_buttons.Select(Find).FirstOrDefault(CanPress) is { } button)
        {
            _pressed.Add(button);
            MoveTo(MiddleOf(button));
            Tap();
            return true;
        }
        if (stage.Canvases.Find("mirror") is not null && Find("close") is { } dressed && CanPress(dressed))
        {
            MoveTo(MiddleOf(dressed));
            Tap();
            return true;
        }
        if (GLOBAL.PersistentScene.Roots.FirstOrDefault(static root => root.Name == "Lesson sign") is { } sign && !GLOBAL.App.IsBusy)
        {
            MoveTo(stage.World.View.ToPixels(sign.Foot + new Vector2(0, 1)));
            Tap();
            return true;
        }
        if (stage.Canvases.Find("strip") is not { } strip) return false;
        if (AllIn(strip).OfType<ItemSlotView>().FirstOrDefault(static view => view.IsZoomOn) is not { } thing) return false;

        GardenBeds? beds = stage.Scenes.SelectMany(static place => place.Roots)
            .Select(static root => root.Get<GardenBeds>()).FirstOrDefault(static found => found is not null);
        Drag(thing, beds?.FindWork(thing.Item!.Data) ?? GLOBAL.Player.Position + new Vector2(0, 1.5f));
        return true;
    }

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
