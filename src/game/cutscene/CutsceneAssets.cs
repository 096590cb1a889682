using System.Collections;
using asset;
using online;
using tovarine.util;
using userInterface;

namespace cutscene;

/// <summary>
/// Downloads and loads the full-screen pictures and voices of a cutscene before it begins, and releases them when disposed.
/// </summary>
internal sealed class CutsceneAssets(IEnumerable<CutsceneNode> steps, Gauge progressBar) : IDisposable
{
    // The progress bar appears only if a download takes longer.
    private const double ProgressBarDelaySeconds = 1.5;

    private readonly IDownloadableAsset[] _requiredAssets = [.. steps.SelectMany(GetAssets).Distinct()];
    private readonly List<IDownloadableAsset> _loadedAssets = [];
    private bool _isDisposed;

    /// <summary>
    /// Downloads missing assets. If that fails, the player decides whether to retry or to play the cutscene without them.
    /// </summary>
    public IEnumerator Load()
    {
        try
        {
            while (_requiredAssets.Any(IsMissing))
            {
                yield return Download([.. _requiredAssets.Where(IsMissing)]);
                if (!_requiredAssets.Any(IsMissing)) break;

                WaitTask<bool> shouldRetry = AskQuestionRequest.Ask(StoryTexts.CannotFetch);
                yield return shouldRetry;
                if (!shouldRetry.Result) break;
            }
        }
        finally
        {
            progressBar.IsVisible = false;
        }
        foreach (IDownloadableAsset asset in _requiredAssets) yield return Load(asset);
    }

    public void Dispose()
    {
        _isDisposed = true;
        foreach (IDownloadableAsset asset in _loadedAssets) asset.Release();
    }

    private async Task Load(IDownloadableAsset asset)
    {
        if ((await asset.LoadAsset()).IsFail) return;

        if (_isDisposed) asset.Release(); // cancelled while loading
        else _loadedAssets.Add(asset);
    }

    private IEnumerator Download(IDownloadableAsset[] missing)
    {
        long totalBytes = missing.Sum(static asset => asset.Size);
        long downloadedBytes = 0;
        progressBar.Text = StoryTexts.Fetching.GetText(TextFormat.FormatByteSize(totalBytes));
        double barAppearanceTime = Stage.Current.Now + ProgressBarDelaySeconds;
        foreach (IDownloadableAsset asset in missing)
        {
            progressBar.Value = downloadedBytes / (float)totalBytes;
            Task download = asset.Download();
            while (!download.IsCompleted)
            {
                progressBar.IsVisible = Stage.Current.Now > barAppearanceTime && !WebServices.Endpoints.HasLocalDownloads;
                yield return null;
            }
            downloadedBytes += asset.Size;
        }
    }

    private static bool IsMissing(IDownloadableAsset asset) => asset.Status is DownloadStatus.None or DownloadStatus.FailDownload;

    private static IEnumerable<IDownloadableAsset> GetAssets(CutsceneNode step) =>
        step.Assets.Concat(step.ChildNodes.SelectMany(GetAssets));
}
