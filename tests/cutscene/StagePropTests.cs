/*
 * Checks that a prop changed from an item into a candle keeps nothing of the item's looks. One
 * candle replaces an apple, another is placed afresh, and both are reduced to comparable strings.
 */
using System.Numerics;
using flows;
using item;

namespace cutscene.tests;

public sealed class StagePropTests
{
    [Fact]
    public async Task Prop_that_changes_from_an_item_to_a_candle_looks_like_a_candle_placed_there()
    {
        using var testStage = new TestStage();
        await testStage.Stage.Content.AddKinds().Load();
        var apple = new StageProp(testStage.Stage.Content.Get<ItemData>("Apel"), null);
        var candle = new StageProp(null, testStage.Stage.Pictures.Get("places/small/candle"));
        var props = new StagePropRegistry();

        // Both props get the same lift, so a difference in the descriptions can only stem from the
        // change.
        props.Place(apple, at: Vector2.Zero, lift: 1);
        props.Change(apple, candle);
        props.Place(candle, at: Vector2.One, lift: 1);
        testStage.Step();

        SceneObject[] candles = [.. testStage.Stage.Persistent.Roots];
        Assert.Equal(2, candles.Length);
        Assert.Equal(Describe(candles[1]), Describe(candles[0]));
    }

    /// <summary>Size and height of the picture, and positions of the lights.</summary>
    private static IEnumerable<string> Describe(SceneObject prop)
    {
        // Single throws if the change left the apple's drawing beside the candle's.
        SceneObject drawing = prop.Children.Single();
        string picture = $"scale {drawing.LocalScale.X:F2}, lift {drawing.Get<Sprite>()!.Lift:F2}";
        // Light positions are taken relative to the prop, because the two candles stand at
        // different places.
        return drawing.Children.Select(light => $"{light.Name} at {light.Position - prop.Position:F2}").Prepend(picture);
    }
}
