using actor;
using asset;
using cutscene;

namespace phone;

/// <summary>
/// Collects the pictures of all cutscenes that the player has seen, also those that only another answer would have shown.
/// </summary>
public static class Album
{
    /// <summary>Returns the pictures by villager, without duplicates, in the order in which the cutscenes were seen.</summary>
    public static IReadOnlyDictionary<ActorData, List<CutsceneImageAsset>> GetPicturesByVillager(CutsceneSystem cutscenes)
    {
        var album = new OrderedDictionary<ActorData, List<CutsceneImageAsset>>();
        IEnumerable<CutsceneGraph> seen = Stage.Current.Content.All<CutsceneGraph>().Where(cutscenes.IsComplete);
        foreach (CutsceneGraph cutscene in seen.OrderBy(cutscene => cutscenes.DateCompleted(cutscene)?.GetDayOfStory()))
        {
            foreach (CutsceneImageAsset picture in GetAssets(cutscene).OfType<CutsceneImageAsset>())
            {
                album.TryAdd(picture.owner, []);
                if (!album[picture.owner].Contains(picture)) album[picture.owner].Add(picture);
            }
        }
        return album;
    }

    private static IEnumerable<IDownloadableAsset> GetAssets(CutsceneGraph cutscene) =>
        cutscene.Script is null ? [] : cutscene.Script.Parts.Values.SelectMany(GetAssets);

    private static IEnumerable<IDownloadableAsset> GetAssets(CutsceneNode node) =>
        [.. node.Assets, .. node.ChildNodes.SelectMany(GetAssets)];
}
