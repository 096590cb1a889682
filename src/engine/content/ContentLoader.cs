using System.Text;
using System.Text.Json;

namespace engine;

/// <summary>
/// Reads all content files in two passes: first the names of all assets, then their fields. So each asset can refer to any other.
/// </summary>
internal sealed class ContentLoader(string folder, ContentValues values)
{
    private static readonly JsonDocumentOptions s_asAuthorsWrite = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
    };

    private readonly ContentFaults _faults = values.Faults;
    private readonly List<(ContentEntry Entry, JsonElement Json)> _named = [];
    private readonly List<(ContentEntry Entry, string Text, ContentLanguage Language)> _scripts = [];

    /// <summary>Returns all errors.</summary>
    public IReadOnlyList<string> Read()
    {
        foreach (ContentCollection shelf in values.Shelves.Values) ReadNames(shelf);
        foreach ((ContentEntry entry, JsonElement json) in _named) Fill(entry, json);
        values.Finish(); // scripts look into JSON assets
        foreach (var alike in _scripts.GroupBy(static script => script.Language)) FillSideBySide([.. alike]);
        foreach (ContentCollection shelf in values.Shelves.Values) NameTwins(shelf);
        foreach (ContentCollection shelf in values.Shelves.Values) NameGaps(shelf);
        foreach ((ContentEntry entry, _) in _named) CheckRules(entry);
        return _faults.InOrderOfFiles();
    }

    private void ReadNames(ContentCollection shelf)
    {
        string place = Path.Combine(folder, shelf.Folder);
        if (!Directory.Exists(place))
        {
            _faults.Place = (shelf.Folder, "");
            _faults.Add("there is no such folder");
            return;
        }
        string[] paths = Directory.GetFiles(place, $"*.{shelf.Language?.Ending ?? "json"}", SearchOption.AllDirectories);
        Array.Sort(paths, StringComparer.Ordinal);
        if (shelf.Language is { } language)
        {
            foreach (string path in paths) ReadScript(shelf, path, language);
            return;
        }

        var files = new (JsonElement Json, string? Fault)[paths.Length];
        Parallel.For(0, paths.Length, i => files[i] = Parse(paths[i]));
        for (int i = 0; i < paths.Length; i++)
        {
            string file = Path.GetRelativePath(folder, paths[i]).Replace('\\', '/');
            _faults.Place = (file, "");
            if (files[i].Fault is { } fault) _faults.Add(fault);
            else ReadNames(shelf, file, files[i].Json);
        }
    }

    private void ReadScript(ContentCollection shelf, string path, ContentLanguage language)
    {
        string file = Path.GetRelativePath(folder, path).Replace('\\', '/'), name = Path.GetFileNameWithoutExtension(path);
        var entry = new ContentEntry(file, name, language.Create(name));
        _faults.Place = (file, "");
        if (shelf.Add(entry) is { } other) _faults.Add($"the name \"{name}\" is taken by {other.File}");
        try
        {
            _scripts.Add((entry, File.ReadAllText(path), language));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _faults.Add($"cannot be read: {error.Message}");
        }
    }

    private void ReadNames(ContentCollection shelf, string file, JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.Array)
        {
            int number = 0;
            foreach (JsonElement asset in json.EnumerateArray()) ReadName(shelf, (file, $"asset {++number}"), asset);
        }
        else ReadName(shelf, (file, ""), json);
    }

    private void ReadName(ContentCollection shelf, (string File, string Asset) place, JsonElement json)
    {
        _faults.Place = place;
        _faults.Attempt(() =>
        {
            if (json.ValueKind != JsonValueKind.Object || !json.TryGetProperty("name", out JsonElement name))
            {
                throw new FormatException("has no name");
            }
            var entry = new ContentEntry(place.File, shelf.FullName(name.Text()), values.Create(shelf.Type, json));
            _named.Add((entry, json));
            if (shelf.Add(entry) is { } other) _faults.Add($"the name \"{entry.Name}\" is taken by an asset in {other.File}");
        });
    }

    private void Fill(ContentEntry entry, JsonElement json)
    {
        _faults.Place = (entry.File, $"\"{entry.Name}\"");
        if (json.TryGetProperty("labels", out JsonElement labels))
        {
            _faults.Attempt("labels", () => entry.Labels = values.Read<string[]>(labels));
        }
        values.Fill(entry.Asset, json, entry.Name);
    }

    /// <summary>
    /// Reads scripts of one language in parallel, since they are half of all content. Each fills only its own asset and records
    /// its own errors. It may look into assets that are filled already: those in JSON files, and scripts of kinds that were
    /// registered earlier.
    /// </summary>
    private void FillSideBySide((ContentEntry Entry, string Text, ContentLanguage Language)[] files)
    {
        var scripts = new ContentScript[files.Length];
        Parallel.For(0, files.Length, i =>
        {
            (ContentEntry entry, string text, ContentLanguage language) = files[i];
            ContentScript script = scripts[i] = new ContentScript(entry.File, text, values);
            script.Faults.Attempt(() => language.Read(entry.Asset, script));
        });
        foreach (ContentScript script in scripts)
        {
            script.Finish();
            _faults.Join(script.Faults);
        }
    }

    private void CheckRules(ContentEntry entry)
    {
        _faults.Place = (entry.File, $"\"{entry.Name}\"");
        if (_faults.HasSome || !values.Rules.TryGetValue(entry.Asset.GetType(), out var findFaults)) return;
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

    private void NameTwins(ContentCollection shelf)
    {
        foreach ((ContentEntry entry, ContentEntry other) in shelf.Twins())
        {
            _faults.Place = (entry.File, $"\"{entry.Name}\"");
            _faults.AddAt("id", $"is taken by \"{other.Name}\"");
        }
    }

    private void NameGaps(ContentCollection shelf)
    {
        _faults.Place = (shelf.Folder, "");
        foreach (string name in shelf.Needed.Where(name => shelf.Find(name) is null)) _faults.Add(shelf.Lacks(name));
    }

    private static (JsonElement Json, string? Fault) Parse(string path)
    {
        try
        {
            // Skips the byte order mark that some editors write.
            Span<byte> text = File.ReadAllBytes(path).AsSpan().TrimStart(Encoding.UTF8.Preamble);
            return (JsonElement.Parse(text, s_asAuthorsWrite), null);
        }
        catch (JsonException error)
        {
            string line = error.LineNumber is { } number ? $" from line {number + 1} on" : "";
            return (default, $"cannot be read{line}: {error.Message.Split(" LineNumber:")[0]}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return (default, $"cannot be read: {error.Message}");
        }
    }
}
