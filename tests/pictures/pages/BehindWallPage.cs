using core;

namespace pictures;

/// <summary>She stands behind a wall of her mother's house, which soon lets her be seen.</summary>
internal sealed class BehindWallPage(SceneData home) : Component
{
    protected override void OnCreate()
    {
        Object.Add(new PlacePage(home));
        GLOBAL.Player.Spawn();
        GLOBAL.Player.Position = new(9.4f, 9.8f);
    }

    protected override void OnDestroy() => GLOBAL.Player.Despawn();
}
