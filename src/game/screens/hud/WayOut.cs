using System.Numerics;
using core;
using environment;
using userInterface;

namespace screens;

/// <summary>Rooms are left at their lower edge, and there her things lie over the door. Then this arrow on their rim leads out.</summary>
internal sealed class WayOut : IconButton
{
    private const float Smaller = 0.55f;

    // From one end of the strip to the other.
    private const float Left = 434, Right = 1416;

    private SceneGate? _gate;

    public WayOut(Kit kit) : base(kit, "back", "button-round")
    {
        Name = "wayOut";
        Y = -104;
        Scale = new Vector2(Smaller);
        Icon.Angle = 270;
        Clicked = () => _gate?.Interact();
    }

    /// <summary>Comes every frame: along a street the door moves past.</summary>
    public void Follow()
    {
        _gate = null;
        foreach (PlaceDoor door in GLOBAL.CurrentScene.doors)
        {
            if (door.leads != DoorSide.Down || SystemLocator.EnvironmentSystem.GetGate(door.to) is not { } gate) continue;

            float x = Parent!.FromWindow(Stage!.World.View.ToPixels(new Vector2(gate.Object.Position.X, gate.Object.Position.Y))).X;
            if (x is < Left or > Right) continue;

            _gate = gate;
            Shift = new Vector2(x - Size.X / 2, 0);
        }
        IsVisible = _gate is not null;
    }
}
