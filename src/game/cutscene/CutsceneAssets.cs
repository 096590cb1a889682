using System.Collections;
using asset;
using online;
using tovarine.util;
using userInterface;

namespace cutscene;

/// <summary>
/// Downloads and loads the full-screen pictures and voices of a cutscene before it begins, and releases them when disposed.
/// </summary>
internal sealed class CutsceneAssets(IEnumerable<CutsceneNode> steps, Gauge bar) : IDisposable
{
    // The progress bar appears only if a download takes longer.
    private const double QuietSeconds = 1.5;

    private readonly IDownloadableAsset[] _needed = [.. steps.SelectMany(AssetsOf).Distinct()];
    private readonly List<IDownloadableAsset> _loaded = [];
    private bool _isOver;

    /// <summary>
    /// Downloads missing assets. If that fails, the player decides whether to retry or to play the cutscene without them.
    /// </summary>
    public IEnumerator Load()
    {
        try
        {
            for (bool triesAgain = true; triesAgain && _needed.Any(IsMissing);)
            {
                yield return Fetch([.. _needed.Where(IsMissing)]);
                if (!_needed.Any(IsMissing)) break;

                WaitTask<bool> answer = AskQuestionRequest.Ask(StoryTexts.CannotFetch);
                yield return answer;
                triesAgain = answer.Result;
            }
        }
        finally
        {
            bar.IsVisible = false;
        }
        foreach (IDownloadableAsset asset in _needed) yield return Load(asset);
    }

    public void Dispose()
    {
        _isOver = true;
        foreach (IDownloadableAsset asset in _loaded) asset.Release();
    }

    private async Task Load(IDownloadableAsset asset)
    {
        if ((await asset.LoadAsset()).IsFail) return;

        if (_isOver) asset.Release(); // cancelled while loading
        else _loaded.Add(asset);
    }

    private IEnumerator Fetch(IDownloadableAsset[] missing)
    {
        long all = missing.Sum(static asset => asset.Size), fetched = 0;
        bar.Text = StoryTexts.Fetching.GetText(TextFormat.FormatByteSize(all));
        double patience = Stage.Current.Now + QuietSeconds;
        foreach (IDownloadableAsset asset in missing)
        {
            bar.Value = fetched / (float)all;
            for (Task download = asset.Download(); !download.IsCompleted;)
            {
                bar.IsVisible = Stage.Current.Now > patience && !WebServices.Endpoints.KeepsDownloads;
                yield return null;
            }
            fetched += asset.Size;
        }
    }

    private static bool IsMissing(IDownloadableAsset asset) => asset.Status is DownloadStatus.None or DownloadStatus.FailDownload;

    private static IEnumerable<IDownloadableAsset> AssetsOf(CutsceneNode step) => step.Assets.Concat(step.ChildNodes.SelectMany(AssetsOf));
}
