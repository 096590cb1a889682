/*
 * Turns a content folder into filled assets and a sorted list of error messages. ReadNames creates
 * and registers the assets and queues their JSON or text, then Fill and ReadScriptsInParallel work
 * through the queues, and the checks of ids, required names and asset contents follow. Faults are
 * recorded under the Location set last, so a stage sets it before it adds one. Read is for a
 * single call: queues, collections and faults aren't emptied, so a second one would find the names
 * taken.
 */
using System.Text;
using System.Text.Json;

namespace engine;

/// <summary>
/// Reads all content files in two passes: first the names of all assets, then their fields. So each asset can refer to any other.
/// </summary>
internal sealed class ContentLoader(string folder, ContentValues values)
{
    /// <summary>
    /// A property written twice in one object makes parsing fail, so the file is reported and none
    /// of its assets is registered.
    /// </summary>
    private static readonly JsonDocumentOptions s_jsonOptions = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
    };

    /// <summary>
    /// The same object that values holds, so a fault it adds while filling lands at the Location
    /// set here.
    /// </summary>
    private readonly ContentFaults _faults = values.Faults;
    /// <summary>
    /// Also holds assets whose name was taken. No reference finds them, but their own errors are
    /// still reported.
    /// </summary>
    private readonly List<(ContentEntry Entry, JsonElement Json)> _jsonAssets = [];
    private readonly List<(ContentEntry Entry, string Text, ContentLanguage Language)> _scripts = [];

    /// <summary>Reads everything, and returns all errors.</summary>
    public IReadOnlyList<string> Read()
    {
        foreach (ContentCollection collection in values.AssetCollections.Values) ReadNames(collection);
        foreach ((ContentEntry entry, JsonElement json) in _jsonAssets) Fill(entry, json);
        values.RunDeferredSteps(); // scripts look into JSON assets
        // Groups keep the order in which their languages were first queued and run one after
        // another, so a later language can rely on the scripts of an earlier one.
        foreach (var scriptsOfLanguage in _scripts.GroupBy(static script => script.Language)) ReadScriptsInParallel([.. scriptsOfLanguage]);
        foreach (ContentCollection collection in values.AssetCollections.Values) ReportDuplicateIds(collection);
        foreach (ContentCollection collection in values.AssetCollections.Values) ReportMissingNames(collection);
        // Comes last because Check skips assets with a recorded fault, including a duplicate id.
        foreach ((ContentEntry entry, _) in _jsonAssets) Check(entry);
        return _faults.ToSortedList();
    }

    private void ReadNames(ContentCollection collection)
    {
        string directory = Path.Combine(folder, collection.Folder);
        if (!Directory.Exists(directory))
        {
            _faults.Location = (collection.Folder, "");
            _faults.Add("there is no such folder");
            return;
        }
        string[] paths = Directory.GetFiles(directory, $"*.{collection.Language?.Extension ?? "json"}", SearchOption.AllDirectories);
        // The order of GetFiles isn't guaranteed. Sorting decides reliably which of two assets
        // with the same name keeps it.
        Array.Sort(paths, StringComparer.Ordinal);
        if (collection.Language is { } language)
        {
            foreach (string path in paths) AddScript(collection, path, language);
            return;
        }

        var files = new (JsonElement Json, string? Fault)[paths.Length];
        // Each iteration writes only its own slot, so no lock is needed. Faults are added
        // afterwards on one thread, since ContentFaults has no locking.
        Parallel.For(0, paths.Length, i => files[i] = Parse(paths[i]));
        for (int i = 0; i < paths.Length; i++)
        {
            string file = Path.GetRelativePath(folder, paths[i]).Replace('\\', '/');
            _faults.Location = (file, "");
            if (files[i].Fault is { } fault) _faults.Add(fault);
            else ReadNamesInFile(collection, file, files[i].Json);
        }
    }

    /// <summary>Adds an asset that is named after its file, and reads the text for later.</summary>
    private void AddScript(ContentCollection collection, string path, ContentLanguage language)
    {
        string file = Path.GetRelativePath(folder, path).Replace('\\', '/');
        // Subfolders don't count, so two files with the same name in different subfolders clash.
        string name = Path.GetFileNameWithoutExtension(path);
        var entry = new ContentEntry(file, name, language.Create(name));
        _faults.Location = (file, "");
        if (!collection.TryAdd(entry, out ContentEntry? existing)) _faults.Add($"the name \"{name}\" is taken by {existing.File}");
        try
        {
            // If reading fails, the entry stays registered but isn't queued, so references to it
            // still resolve and cause no further errors.
            _scripts.Add((entry, File.ReadAllText(path), language));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _faults.Add($"cannot be read: {error.Message}");
        }
    }

    private void ReadNamesInFile(ContentCollection collection, string file, JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.Array)
        {
            // Counts from 1, as the name may be missing: the third object is reported as "asset
            // 3".
            int number = 0;
            foreach (JsonElement asset in json.EnumerateArray()) ReadName(collection, (file, $"asset {++number}"), asset);
        }
        else ReadName(collection, (file, ""), json);
    }

    private void ReadName(ContentCollection collection, (string File, string Asset) location, JsonElement json)
    {
        _faults.Location = location;
        // A FormatException or ArgumentException skips just this asset, and the next one is still
        // read.
        _faults.Attempt(() =>
        {
            if (json.ValueKind != JsonValueKind.Object || !json.TryGetProperty("name", out JsonElement name))
            {
                throw new FormatException("has no name");
            }
            var entry = new ContentEntry(location.File, collection.FullName(name.Text()), values.Create(collection.Type, json));
            _jsonAssets.Add((entry, json));
            if (!collection.TryAdd(entry, out ContentEntry? existing))
            {
                _faults.Add($"the name \"{entry.Name}\" is taken by an asset in {existing.File}");
            }
        });
    }

    private void Fill(ContentEntry entry, JsonElement json)
    {
        // From here on, faults are recorded under the name instead of the number in the file.
        _faults.Location = (entry.File, $"\"{entry.Name}\"");
        if (json.TryGetProperty("labels", out JsonElement labels))
        {
            // Labels belong to the entry, not the asset. If they are wrong, the list stays empty
            // and the other fields are still filled.
            _faults.Attempt("labels", () => entry.Labels = values.Read<string[]>(labels));
        }
        values.FillAsset(entry.Asset, json, entry.Name);
    }

    /// <summary>
    /// Reads scripts of one language in parallel, since they are half of all content. Each fills only its own asset and records
    /// its own errors. It may look into assets that are filled already: those in JSON files, and scripts of kinds that were
    /// registered earlier.
    /// </summary>
    private void ReadScriptsInParallel((ContentEntry Entry, string Text, ContentLanguage Language)[] files)
    {
        var scripts = new ContentScript[files.Length];
        // Attempt records format and argument errors. Any other exception leaves Parallel.For as
        // an AggregateException and ends Read.
        Parallel.For(0, files.Length, i =>
        {
            (ContentEntry entry, string text, ContentLanguage language) = files[i];
            ContentScript script = scripts[i] = new ContentScript(entry.File, text, values);
            script.Faults.Attempt(() => language.Read(entry.Asset, script));
        });
        // Runs on one thread after all scripts of the language are read. The deferred checks
        // precede Merge, so that their faults are included.
        foreach (ContentScript script in scripts)
        {
            script.RunDeferredChecks();
            _faults.Merge(script.Faults);
        }
    }

    private void Check(ContentEntry entry)
    {
        _faults.Location = (entry.File, $"\"{entry.Name}\"");
        // Faults recorded under a number, such as a taken name, have another Location and don't
        // prevent the check.
        if (_faults.IsCurrentAssetFaulty || !values.Checks.TryGetValue(entry.Asset.GetType(), out var findFaults)) return;
        try
        {
            foreach ((string field, string fault) in findFaults(entry.Asset)) _faults.AddAt(field, fault);
        }
        catch (Exception error)
        {
            // The asset is so wrong that the check itself has failed. The others are still checked.
            _faults.Add($"cannot be checked: {error.Message}");
        }
    }

    private void ReportDuplicateIds(ContentCollection collection)
    {
        // With three assets of the same id, the second and third are reported, both naming the
        // first.
        foreach ((ContentEntry entry, ContentEntry other) in collection.FindDuplicateIds())
        {
            _faults.Location = (entry.File, $"\"{entry.Name}\"");
            _faults.AddAt("id", $"is taken by \"{other.Name}\"");
        }
    }

    private void ReportMissingNames(ContentCollection collection)
    {
        // A missing asset has no file, so the folder stands in for it.
        _faults.Location = (collection.Folder, "");
        foreach (string name in collection.RequiredNames)
        {
            if (collection.Find(name) is null) _faults.Add(collection.DescribeMissing(name));
        }
    }

    /// <summary>
    /// Returns the fault instead of adding it, since it runs on several threads at once.
    /// </summary>
    private static (JsonElement Json, string? Fault) Parse(string path)
    {
        try
        {
            // Skips the byte order mark that some editors write.
            Span<byte> text = File.ReadAllBytes(path).AsSpan().TrimStart(Encoding.UTF8.Preamble);
            return (JsonElement.Parse(text, s_jsonOptions), null);
        }
        catch (JsonException error)
        {
            string line = error.LineNumber is { } number ? $" from line {number + 1} on" : "";
            // Cuts off the position that JsonException appends, as its zero-based line would
            // contradict the one above.
            return (default, $"cannot be read{line}: {error.Message.Split(" LineNumber:")[0]}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return (default, $"cannot be read: {error.Message}");
        }
    }
}
