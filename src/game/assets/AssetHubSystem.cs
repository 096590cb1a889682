using System.Collections;
using core;
using environment;
using gameEvent;

namespace asset;

/// <summary>
/// Has pictures ready that were asked for before they are shown, and voices. All pictures are
/// given back when she leaves a place or a game.
/// </summary>
public sealed class AssetHubSystem : IGameSystem
{
    public string Alias => "AssetHubSystem";
    public int Priority => -5;

    public AssetReferenceCache SpriteCache { get; } = new(Draw);

    public bool Matches(string key) => false;

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void NewGame()
    {
        SpriteCache.Clear();
        EVENT.Register<SceneLeavingEvent>(SpriteCache.Clear);
    }

    public void Clear() => SpriteCache.Clear();

    /// <summary>How somebody speaks a line, or null when nobody has recorded it.</summary>
    public static Sound? GetVoiceDialog(string id) => Stage.Current.Sounds.Find($"voices/{id}");

    private static Task Draw(Picture picture) => Stage.Current.Pictures.Prepare([picture], Stage.Current.Canvases.PixelsPerUnit);
}
