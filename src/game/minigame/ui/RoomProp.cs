using System.Numerics;
using core;
using environment;
using time;

namespace minigame;

/// <summary>Background of a mini-game. Its windows and walls show the time of day and the weather, as in the village.</summary>
public class RoomProp : Prop
{
    // Overlays with their colour over the day, and the weather in which they are visible: night and rain in the windows, sunlight on
    // the walls.
    private readonly List<(Prop Overlay, Gradient ColorOverDay, Weather Weather)> _overlays = [];

    /// <inheritdoc cref="Prop(UIPicture?, float, float, float)"/>
    public RoomProp(Picture room, float x = 0, float y = 0, float scale = 1) : base(room, x, y, scale)
    {
        ContentStore content = Stage.Current.Content;
        AddOverlays(room, default, scale, Weather.Clear);
        foreach (RoomWindow window in content.All<RoomWindow>())
        {
            if (window.rooms.Contains(room)) AddOverlays(window.window, window.at * scale, window.size * scale, Weather.Any);
        }
        Children = [.. _overlays.Select(static overlay => overlay.Overlay)];
        TimeOfDay = Time.Now;

        void AddOverlays(Picture litPicture, Vector2 at, float size, Weather weather)
        {
            foreach (ObjectLight light in content.All<ObjectLight>())
            {
                if (!light.pictures.Contains(litPicture)) continue;
                AddOverlay(light.lit, light.hours, weather);
                AddOverlay(light.rainy, light.outside, Weather.Rainy);
            }

            void AddOverlay(Picture? picture, Gradient? colorOverDay, Weather when)
            {
                if (picture is null || colorOverDay is null) return;
                _overlays.Add((new Prop(picture, at.X, at.Y, size) { Name = picture.Name }, colorOverDay, when));
            }
        }
    }

    /// <summary>Time of day outside. Initially the time at which the picture was created.</summary>
    public Time TimeOfDay
    {
        set
        {
            foreach ((Prop overlay, Gradient colorOverDay, Weather weather) in _overlays)
            {
                overlay.Tint = colorOverDay.At(value).Fade(SystemLocator.RainState.OpacityIn(weather));
            }
        }
    }
}
