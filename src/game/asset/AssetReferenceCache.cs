namespace asset;

/// <summary>
/// Prepares pictures before they are shown, so that those that belong together appear together. Counts the users of each picture:
/// they share one load, and callbacks are dropped when all have released it.
/// </summary>
public sealed class AssetReferenceCache(Func<Picture, Task> prepare)
{
    private readonly Dictionary<Picture, Entry> _entries = [];

    /// <summary>Adds a user of the picture, and calls back when it is ready; immediately if it already is.</summary>
    public void Load(Picture? picture, Action<Picture> onLoaded)
    {
        if (picture is null) return;
        Entry entry = AddUser(picture);
        if (entry.IsReady) onLoaded(picture);
        else entry.Callbacks += onLoaded;
    }

    /// <summary>Adds a user of the picture, and returns it when it is ready.</summary>
    public async Task<Picture?> LoadAsync(Picture? picture)
    {
        if (picture is not null) await AddUser(picture).Loading;
        return picture;
    }

    /// <summary>Removes a user of the picture. Optional, see <see cref="SpriteExtensions"/>.</summary>
    public void Release(Picture? picture)
    {
        if (picture is null || !_entries.TryGetValue(picture, out Entry? entry)) return;

        entry.Users--;
        if (entry.Users == 0) _entries.Remove(picture);
    }

    /// <summary>Drops all pictures, including those in use.</summary>
    public void Clear() => _entries.Clear();

    /// <summary>Lists all pictures that were requested, also those that still load, with the number of their users.</summary>
    public string GetReport() =>
        $"Picture loaded : {_entries.Count}\n"
        + string.Concat(_entries.Select(entry => $"{entry.Key.Name} reference counter : {entry.Value.Users}\n"));

    private Entry AddUser(Picture picture)
    {
        if (!_entries.TryGetValue(picture, out Entry? entry))
        {
            entry = new Entry();
            _entries.Add(picture, entry);
        }
        bool isUsable = entry.IsReady && picture.HasPixels; // the pixels may have been freed
        if (!isUsable && entry.Loading.IsCompleted)
        {
            entry.IsReady = false;
            entry.Loading = Load(picture, entry);
            entry.Loading.LogFailure(Stage.Current.Log, $"Load {picture.Name}");
        }
        entry.Users++;
        return entry;
    }

    private async Task Load(Picture picture, Entry entry)
    {
        await prepare(picture);
        entry.IsReady = true;
        if (_entries.GetValueOrDefault(picture) == entry) entry.Callbacks.RaiseSafely(picture, Stage.Current.Log);
        entry.Callbacks = null;
    }

    private sealed class Entry
    {
        public int Users { get; set; }
        public bool IsReady { get; set; }
        public Task Loading { get; set; } = Task.CompletedTask;
        public Action<Picture>? Callbacks { get; set; }
    }
}
