using System.Numerics;
using core;
using environment;
using userInterface;

namespace actor;

/// <summary>
/// A banner over the village that tells her what she can do there. It hangs below the signs on the upper edge, makes room for the
/// faces behind it, and words that float over her head keep beside it.
/// </summary>
internal sealed class Hint : Banner
{
    private const float UsualY = 152, Edge = 16;
    private const float GlideSeconds = 0.3f;

    private readonly Clearing _clearing;
    private Vector2? _way;

    public Hint(Kit kit, string text) : base(kit, kit.Icon("quest").Picture, text)
    {
        _clearing = new Clearing(kit.Stage);
        (Anchor, Y, IsTouchable) = (Anchor.Top, UsualY, false);
    }

    /// <summary>Moves it when somebody has come behind it. That need not be looked up in every frame.</summary>
    public void MakeRoom()
    {
        UISystem screen = SystemLocator.UISystem;
        screen.Hint = this;
        _clearing.Clear();
        _clearing.KeepClearOf(screen.Signs);
        _clearing.KeepClearOf(Faces.Over(GLOBAL.Player.Position));
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors)
        {
            if (villager.Scene == GLOBAL.CurrentScene) _clearing.KeepClearOf(Faces.Over(villager.Position));
        }
        Vector2 now = _way ?? Vector2.Zero;
        Rect here = Place with { X = Place.X + now.X, Y = Place.Y + now.Y };
        var window = new Rect(default, Canvas!.Root.Size);
        if (_clearing.TryFind(here, window.Inset(Edge), out Rect free)) GoTo(now, now + free.Corner - here.Corner);
    }

    private void GoTo(Vector2 from, Vector2 to)
    {
        bool isNew = _way is null;
        if (_way == to) return;

        _way = to;
        if (isNew) Shift = to; // nobody has seen it elsewhere
        else Canvas!.Stage.Tweens.Run(0, 1, GlideSeconds, share => Shift = Vector2.Lerp(from, to, share)).With(Ease.InOut);
    }
}
