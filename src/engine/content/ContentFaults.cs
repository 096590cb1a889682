namespace engine;

/// <summary>Collects errors in the content, each with the file, asset and field that are being read.</summary>
internal sealed class ContentFaults
{
    private readonly List<(string File, int Line, string Text)> _faults = [];
    private readonly HashSet<(string File, string Asset)> _faultyLocations = [];
    private readonly List<string> _fields = [];

    /// <summary>The file and the asset that are being read. Errors are recorded for them.</summary>
    public (string File, string Asset) Location
    {
        get;
        set
        {
            field = value;
            Line = 0;
        }
    }

    /// <summary>The current line, for files that are read line by line.</summary>
    public int Line { get; set; }

    /// <summary>Whether the current asset has an error.</summary>
    public bool IsCurrentAssetFaulty => _faultyLocations.Contains(Location);

    public void Add(string fault)
    {
        _faultyLocations.Add(Location);
        string field = string.Join('.', _fields).Replace(".[", "["); // such as uses[1].at
        IEnumerable<string> location = from part in (string[])[Location.File, Location.Asset, field] where part != "" select part;
        _faults.Add((Location.File, Line, $"{string.Join(", ", location)}: {fault}"));
    }

    public void AddAt(string field, string fault)
    {
        _fields.Add(field);
        Add(fault);
        _fields.RemoveAt(_fields.Count - 1);
    }

    /// <summary>Adds an error in this line, also while another line is being read.</summary>
    public void AddAtLine(int line, string fault)
    {
        string[] currentFields = [.. _fields];
        _fields.Clear();
        Line = line;
        AddAt($"line {line}", fault);
        _fields.AddRange(currentFields);
    }

    /// <summary>Reads a part of an asset. If it is wrong, only this part is skipped, and the error is recorded.</summary>
    public void Attempt(string field, Action read)
    {
        _fields.Add(field);
        Attempt(read);
        _fields.RemoveAt(_fields.Count - 1);
    }

    public void Attempt(Action read)
    {
        try
        {
            read();
        }
        catch (Exception error) when (error is FormatException or ArgumentException)
        {
            Add(error.Message.ReplaceLineEndings(" "));
        }
    }

    /// <summary>Adds the errors that another reader has collected.</summary>
    public void Merge(ContentFaults others)
    {
        _faults.AddRange(others._faults);
        _faultyLocations.UnionWith(others._faultyLocations);
    }

    public IReadOnlyList<string> ToSortedList() =>
        [.. _faults.OrderBy(fault => fault.File, StringComparer.Ordinal).ThenBy(fault => fault.Line).Select(fault => fault.Text)];
}
