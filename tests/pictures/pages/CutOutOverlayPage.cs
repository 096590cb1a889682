/*
 * Puts a village page under a second canvas whose mask covers the whole screen except for one
 * round hole, with a portrait in a round mask of its own.
 */
using actor;
using userInterface;

namespace pictures;

/// <summary>An overlay that leaves one button uncovered, and a round portrait on it.</summary>
internal sealed class CutOutOverlayPage(UITheme theme, PersonPictures personPictures) : Component
{
    protected override void OnCreate()
    {
        Object.Add(new VillagePage(theme, personPictures));
        // Order 1 puts the overlay above the village. The rectangle has to match the button that
        // stays visible.
        Object.Add(new Canvas { Order = 1, Children = [Overlay(cutOut: new Rect(1746, 908, 156, 165), RoundPortrait())] });
    }

    private Mask Overlay(Rect cutOut, Element portrait) => new()
    {
        IsCutOut = true,
        Shape = theme.Picture("button-round"),
        ShapeBounds = cutOut,
        Width = Length.Fill,
        Height = Length.Fill,
        Children = [new Fill(Color.Hex("#B9785A")) { Blend = Blend.Multiply }, portrait],
    };

    /// <summary>
    /// The image starts at 30 and is 472 high, so it reaches 502 and the mask of 424 cuts off its
    /// lower end.
    /// </summary>
    private Mask RoundPortrait() => new()
    {
        Shape = theme.Picture("button-round"),
        X = 1380,
        Y = 600,
        Width = 400,
        Height = 424,
        Children =
        [
            new Fill(Color.Hex("#F3DFBD")),
            new Image(personPictures.Portrait("player", Expression.Senang)) { X = 30, Y = 30, Width = 340, Height = 472 },
        ],
    };
}
