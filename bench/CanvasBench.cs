/*
 * Builds the same panel on two stages, so that the benchmarks don't disturb each other: one shows
 * and destroys it in each call, the other keeps it and only steps. Show creates the widgets and
 * then steps once, so its cost includes the first frame.
 */
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>
/// Measures building and showing a panel of 100 widgets: at most 2 ms. While nothing happens on it, a frame must allocate
/// nothing.
/// </summary>
[MemoryDiagnoser]
public class CanvasBench
{
    /// <summary>
    /// Shared by the labels of all slots, so that building a panel doesn't create a style for each.
    /// </summary>
    private static readonly TextStyle s_style = new("PelundiRounded-SemiBold", 32, Color.Hex("#4A2F3A"));

    private readonly Stage _stage = new(new Platform { DataFolder = "" });
    private readonly Stage _idleStage = new(new Platform { DataFolder = "" });

    [GlobalSetup]
    public void Begin()
    {
        Show(_idleStage);
        // Plays about 1.7 seconds, so that work left over from showing the panel doesn't count as
        // part of an idle frame.
        for (int i = 0; i < 100; i++) _idleStage.Step(1 / 60f);
    }

    /// <summary>
    /// Destroys the panel at once; otherwise panels would pile up on the stage and each call would
    /// measure more than the last.
    /// </summary>
    [Benchmark]
    public void ShowPanel() => Show(_stage).DestroyNow();

    [Benchmark]
    public void IdleFrame() => _idleStage.Step(1 / 60f);

    private static SceneObject Show(Stage stage)
    {
        SceneObject panel = stage.ActiveScene.Add("panel");
        panel.Add(new Canvas
        {
            Children =
            [
                new Image(new UIPicture(stage.Pictures.Get("ui/panel"), new Edges(56, 56, 56, 72)))
                {
                    Anchor = Anchor.Center,
                    Padding = 56,
                    Children =
                    [
                        new Grid
                        {
                            // With 100 slots, this gives ten rows.
                            Columns = 10,
                            Spacing = 16,
                            Children = [.. Enumerable.Range(1, 100).Select(number => CreateSlot(stage, number))],
                        },
                    ],
                },
            ],
        });
        stage.Step(1 / 60f);
        return panel;
    }

    private static Slot CreateSlot(Stage stage, int number) => new(new Rect(20, 14, 88, 88))
    {
        Look = new ButtonLook(stage.Pictures.Get("ui/slot-filled")),
        ItemPicture = stage.Pictures.Get("items/050-pisang"),
        Children =
        [
            new Image(new UIPicture(stage.Pictures.Get("ui/badge-count"), Edges.Symmetric(20, 0)))
            {
                Anchor = Anchor.BottomRight,
                Align = Anchor.Center,
                Padding = Edges.Symmetric(12, 0),
                Children = [new Label($"{number}", s_style)],
            },
        ],
    };
}
