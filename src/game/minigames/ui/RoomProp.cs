using System.Numerics;
using core;
using environment;
using time;

namespace minigame;

/// <summary>What is behind her. Its windows show the hour and the weather, as those of the village do.</summary>
public class RoomProp : Prop
{
    // What lies over it, and when: the night and the rain in its windows, the sun on its wall.
    private readonly List<(Prop Cover, Gradient Hours, Weather Weather)> _covers = [];

    /// <inheritdoc cref="Prop(Piece?, float, float, float)"/>
    public RoomProp(Picture room, float x = 0, float y = 0, float scale = 1) : base(room, x, y, scale)
    {
        ContentStore content = Stage.Current.Content;
        Light(room, default, scale, Weather.Clear);
        foreach (RoomWindow window in content.All<RoomWindow>())
        {
            if (window.rooms.Contains(room)) Light(window.window, window.at * scale, window.size * scale, Weather.Any);
        }
        Children = [.. _covers.Select(static cover => cover.Cover)];
        Hour = Time.Now;

        void Light(Picture thing, Vector2 at, float size, Weather weather)
        {
            foreach (ThingLight light in content.All<ThingLight>())
            {
                if (!light.pictures.Contains(thing)) continue;
                Cover(light.lit, light.hours, weather);
                Cover(light.rainy, light.outside, Weather.Rainy);
            }

            void Cover(Picture? picture, Gradient? hours, Weather when)
            {
                if (picture is not null && hours is not null) _covers.Add((new Prop(picture, at.X, at.Y, size), hours, when));
            }
        }
    }

    /// <summary>How late it is outside. Unless it is set, as late as it was when she came.</summary>
    public Time Hour
    {
        set
        {
            foreach ((Prop cover, Gradient hours, Weather weather) in _covers)
            {
                cover.Tint = hours.At(value).Fade(SystemLocator.RainState.ShareOf(weather));
            }
        }
    }
}
