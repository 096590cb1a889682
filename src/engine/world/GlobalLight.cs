namespace engine;

/// <summary>The light of the sky: morning, dusk, rain clouds, lightning. Several add up; without any it is plain day.</summary>
public sealed class GlobalLight : Light
{
    internal override void Draw(DrawList list, in View view) { }
}
