using actor;
using asset;
using cutscene;

namespace phone;

/// <summary>Collects the cutscene pictures that the player has seen.</summary>
public static class Album
{
    /// <summary>Returns the pictures by villager, without duplicates, in the order in which the player has seen them.</summary>
    public static IReadOnlyDictionary<ActorData, List<CutsceneImageAsset>> Of(CutsceneSystem scenes)
    {
        var album = new OrderedDictionary<ActorData, List<CutsceneImageAsset>>();
        IEnumerable<CutsceneGraph> seen = Stage.Current.Content.All<CutsceneGraph>().Where(scenes.IsComplete);
        foreach (CutsceneGraph scene in seen.OrderBy(scene => scenes.DateCompleted(scene)?.GetDayOfStory()))
        {
            foreach (CutsceneImageAsset picture in AssetsOf(scene).OfType<CutsceneImageAsset>())
            {
                album.TryAdd(picture.owner, []);
                if (!album[picture.owner].Contains(picture)) album[picture.owner].Add(picture);
            }
        }
        return album;
    }

    private static IEnumerable<IDownloadableAsset> AssetsOf(CutsceneGraph scene) =>
        scene.Script is null ? [] : scene.Script.Parts.Values.SelectMany(AssetsOf);

    private static IEnumerable<IDownloadableAsset> AssetsOf(CutsceneNode step) => [.. step.Assets, .. step.ChildNodes.SelectMany(AssetsOf)];
}
