using System.Collections;
using System.Numerics;
using actor;

namespace userInterface;

/// <summary>The game's first screen: its name over the lane where she grew up, on a soft morning. The main menu stands on it.</summary>
public sealed class Opening(Kit kit, People people) : Component
{
    // The house of her mother at the left, the food stall at the right, and room for the title between them.
    private const float Middle = 950;

    // A little less than there is of the lane, since its edges are blurred, too.
    private const float Height = 15.8f;

    private const float UnveilSeconds = 0.4f;
    private const double LongestVeilSeconds = 3;

    private readonly Canvas _canvas = new();

    /// <summary>Opens it in a scene of its own.</summary>
    public static void Show(Stage stage)
    {
        Scene scene = stage.AddScene("Opening");
        stage.Activate(scene);
        scene.Add("Opening").Add(new Opening(new Kit(stage), new People(stage)));
    }

    protected override void OnCreate()
    {
        Camera camera = new Lane(Object.Scene, people).Build(Middle);
        camera.IsBlurred = true;
        camera.Height = Height;
        Object.Add(new Particles(Stage.Pictures.Get("weather/petal"))
        {
            FillsView = true,
            PerSecond = 1.5f,
            LifeSeconds = 9,
            Velocity = new Vector2(-0.7f, -0.9f),
            Spread = 0.4f,
            Turning = 70,
        });
        _canvas.Children = LayOut();
        Object.Add(_canvas);
    }

    protected override void OnStart() => Run(Unveil(_canvas.Root.Add(new Fill(Stage.Frame.Background))));

    /// <summary>Nobody should see the pictures arrive one by one.</summary>
    private IEnumerator Unveil(Fill veil)
    {
        double latest = Stage.Now + LongestVeilSeconds;
        yield return null;
        yield return Wait.Until(() => !Stage.Pictures.IsBusy || Stage.Now > latest);
        Stage.Tweens.Run(1, 0, UnveilSeconds, opacity => veil.Opacity = opacity).Then(() => _canvas.Root.Remove(veil));
    }

    private Element[] LayOut() =>
    [
        new Image(new Piece(Stage.Pictures.Get("places/light/morning"), Margins: 1)) { Width = Length.Fill, Height = Length.Fill },
        new Image(kit.Piece("branch")) { X = -34, Y = -34, Width = 400, Height = 317 },
        new Image(kit.Piece("branch")) { Anchor = Anchor.TopRight, X = 34, Y = -34, Width = 400, Height = 317, Scale = new Vector2(-1, 1) },
        new Image(kit.Piece("title")) { Anchor = Anchor.Top, Y = 82, Width = 1197, Height = 357 },
    ];
}
