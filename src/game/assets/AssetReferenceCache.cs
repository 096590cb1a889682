namespace asset;

/// <summary>
/// Has pictures drawn before they are shown, so that what belongs together appears together. Whoever loads one uses it until
/// he gives it back. Those who use the same share one load; when all have given it back, nobody is called any more.
/// </summary>
public sealed class AssetReferenceCache(Func<Picture, Task> draw)
{
    private readonly Dictionary<Picture, Entry> _entries = [];

    /// <summary>Calls back when it can be shown: at once, if it can be already.</summary>
    public void Load(Picture? picture, Action<Picture> loaded)
    {
        if (picture is null) return;
        Entry entry = Use(picture);
        if (entry.IsReady) loaded(picture);
        else entry.Waiting += loaded;
    }

    public async Task<Picture?> LoadAsync(Picture? picture)
    {
        if (picture is not null) await Use(picture).Loading;
        return picture;
    }

    public void Release(Picture? picture)
    {
        if (picture is not null && _entries.TryGetValue(picture, out Entry? entry) && --entry.Users == 0) _entries.Remove(picture);
    }

    /// <summary>Takes it from everybody who uses it.</summary>
    public void Clear() => _entries.Clear();

    /// <summary>What is loaded, and how many use it.</summary>
    public string GetReport() =>
        $"Picture loaded : {_entries.Count}\n"
        + string.Concat(_entries.Select(entry => $"{entry.Key.Name} reference counter : {entry.Value.Users}\n"));

    private Entry Use(Picture picture)
    {
        if (!_entries.TryGetValue(picture, out Entry? entry)) _entries[picture] = entry = new Entry();
        if (entry.Loading.IsCompleted && !(entry.IsReady && picture.HasPixels)) // others may have needed its room meanwhile
        {
            entry.IsReady = false;
            entry.Loading = Load(picture, entry);
        }
        entry.Users++;
        return entry;
    }

    private async Task Load(Picture picture, Entry entry)
    {
        await draw(picture);
        entry.IsReady = true;
        if (_entries.GetValueOrDefault(picture) == entry) entry.Waiting.Tell(picture, Stage.Current.Log);
        entry.Waiting = null;
    }

    private sealed class Entry
    {
        public int Users { get; set; }
        public bool IsReady { get; set; }
        public Task Loading { get; set; } = Task.CompletedTask;
        public Action<Picture>? Waiting { get; set; }
    }
}
