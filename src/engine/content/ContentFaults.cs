namespace engine;

/// <summary>Collects what is wrong in the content, and knows where the reader is just now.</summary>
internal sealed class ContentFaults
{
    private readonly List<(string File, int Line, string Text)> _faults = [];
    private readonly HashSet<(string File, string Asset)> _faultyPlaces = [];
    private readonly List<string> _fields = [];

    /// <summary>The file that is being read, and the asset in it.</summary>
    public (string File, string Asset) Place
    {
        get;
        set
        {
            field = value;
            Line = 0;
        }
    }

    /// <summary>The line, where files are read line by line.</summary>
    public int Line { get; set; }

    /// <summary>Whether something is wrong with the asset that is being read.</summary>
    public bool HasSome => _faultyPlaces.Contains(Place);

    public void Add(string fault)
    {
        _faultyPlaces.Add(Place);
        string field = string.Join('.', _fields).Replace(".[", "[");
        IEnumerable<string> place = from part in (string[])[Place.File, Place.Asset, field] where part != "" select part;
        _faults.Add((Place.File, Line, $"{string.Join(", ", place)}: {fault}"));
    }

    public void AddAt(string field, string fault)
    {
        _fields.Add(field);
        Add(fault);
        _fields.RemoveAt(_fields.Count - 1);
    }

    /// <summary>Reads a part of something larger. When it is wrong, that is all that is lost: its neighbours are read, too.</summary>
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
        catch (Exception wrong) when (wrong is FormatException or ArgumentException)
        {
            Add(wrong.Message.ReplaceLineEndings(" "));
        }
    }

    /// <summary>Takes over what somebody else has found.</summary>
    public void Join(ContentFaults others)
    {
        _faults.AddRange(others._faults);
        _faultyPlaces.UnionWith(others._faultyPlaces);
    }

    public IReadOnlyList<string> InOrderOfFiles() =>
        [.. _faults.OrderBy(fault => fault.File, StringComparer.Ordinal).ThenBy(fault => fault.Line).Select(fault => fault.Text)];
}
