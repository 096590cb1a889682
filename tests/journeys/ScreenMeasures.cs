using System.Numerics;

namespace journeys;

/// <summary>Finds elements on the screen, and where they and parts of the world are there.</summary>
internal static class ScreenMeasures
{
    /// <summary>The bounds of the element in pixels.</summary>
    public static Rect BoundsOf(Element element)
    {
        Vector2 corner = Vector2.Transform(default, element.ToWindow);
        return new Rect(corner, Vector2.Transform(element.Size, element.ToWindow) - corner);
    }

    /// <summary>The sign that appears at a door or another object when the player character is near.</summary>
    public static Element SignOf(SceneObject worldObject) =>
        worldObject.Children.Single(static child => child.Name == "Sign").Get<WorldCanvas>()!.Children.Single();

    extension(GameDriver driver)
    {
        /// <summary>Finds an element that exists already, visible or not.</summary>
        public T Find<T>(string name) where T : Element => Assert.IsAssignableFrom<T>(driver.Stage.Canvases.Find(name));

        /// <summary>Converts an area of the world, where Y points up, to pixels.</summary>
        public Rect OnScreen(Rect area)
        {
            View view = driver.Stage.World.View;
            return new Rect(view.ToPixels(new Vector2(area.X, area.Bottom)), area.Size * view.PixelsPerUnit);
        }
    }
}
