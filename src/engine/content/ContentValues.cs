using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.Json;

namespace engine;

/// <summary>
/// Converts JSON to C# values, by their type. A wrong value throws a <see cref="FormatException"/>, and only the field that
/// contains it is skipped: see <see cref="ContentFaults.Attempt(Action)"/>.
/// </summary>
internal sealed class ContentValues
{
    private readonly Dictionary<Type, ContentSchema> _shapes = [];
    private readonly List<Action> _afterwards = [];
    private readonly Dictionary<Type, Func<JsonElement, object>> _readers = new()
    {
        [typeof(bool)] = json => json.Flag(),
        [typeof(int)] = json => json.Number<int>("a whole number"),
        [typeof(long)] = json => json.Number<long>("a whole number"),
        [typeof(float)] = json => json.Number(),
        [typeof(double)] = json => json.Number<double>("a number"),
        [typeof(Vector2)] = json => json.Point(),
        [typeof(Rect)] = json => json.Area(),
    };

    public ContentValues() => Names = new ContentNames(this, Faults);

    public ContentFaults Faults { get; } = new();

    /// <summary>Resolves asset names in JSON files.</summary>
    public ContentNames Names { get; }
    public Dictionary<Type, ContentCollection> Shelves { get; } = [];
    public Dictionary<Type, IReadOnlyDictionary<string, Type>> Choices { get; } = [];

    /// <summary>Checks for whole assets, by type.</summary>
    public Dictionary<Type, Func<object, IEnumerable<(string Field, string Fault)>>> Rules { get; } = [];

    /// <summary>Parsers for values that are written as text. Those for numbers are only used for dictionary keys and in scripts.</summary>
    public Dictionary<Type, Func<string, ContentNames, object>> Parsers { get; } = new()
    {
        [typeof(string)] = (text, _) => text,
        [typeof(int)] = (text, _) => int.Parse(text, CultureInfo.InvariantCulture),
        [typeof(float)] = (text, _) => float.Parse(text, CultureInfo.InvariantCulture),
        [typeof(Color)] = (text, _) => Color.Hex(text),
    };

    public ContentCollection? ShelfOf(Type type) => Shelves.Values.FirstOrDefault(shelf => type.IsAssignableTo(shelf.Type));

    /// <summary>Creates an instance without content. If there is a choice of types, the JSON names one.</summary>
    public object Create(Type type, JsonElement json)
    {
        if (!Choices.TryGetValue(type, out IReadOnlyDictionary<string, Type>? choices))
        {
            json.Fields(); // throws if it isn't an object
            return ShapeOf(type).Create();
        }
        string? word = json.ValueKind != JsonValueKind.Object ? json.Text()
            : json.TryGetProperty("is", out JsonElement isWhat) ? isWhat.Text()
            : null;
        if (word is null && !type.IsAbstract) return ShapeOf(type).Create();
        if (choices.TryGetValue(word ?? "", out Type? choice)) return ShapeOf(choice).Create();
        throw new FormatException($"\"is\" must be one of {string.Join(", ", choices.Keys)}, not \"{word}\"");
    }

    /// <summary>Sets all fields of an asset. Its <c>name</c> gets the prefix that the file has left out.</summary>
    public void Fill(object asset, JsonElement json, string fullName)
    {
        Fill(asset, json);
        bool isShort = !json.GetProperty("name").ValueEquals(fullName);
        if (isShort && ShapeOf(asset.GetType()).Fields.TryGetValue("name", out ContentField? field)) field.Set(asset, fullName);
    }

    /// <summary>Sets all fields that the file gives, and reports required ones that are missing.</summary>
    public void Fill(object target, JsonElement json)
    {
        ContentSchema shape = ShapeOf(target.GetType());
        bool hasFields = json.ValueKind == JsonValueKind.Object; // else only a type name, such as "end"
        if (hasFields)
        {
            foreach (JsonProperty given in json.EnumerateObject()) Fill(target, shape, given);
        }
        foreach (string name in shape.Required)
        {
            if (!hasFields || !json.TryGetProperty(name, out _)) Faults.AddAt(name, "is missing");
        }
        if (Faults.HasSome) LeaveListsEmpty(target, shape);
    }

    public T Read<T>(JsonElement json) => (T)Read(json, typeof(T));

    /// <summary>Parses a value that authors write as text, such as the name of an asset, 07:30 or Mon.</summary>
    public T Parse<T>(string text, ContentNames names)
    {
        Func<string, ContentNames, object> parse = ParserOf(typeof(T))
            ?? throw new NotSupportedException($"{typeof(T)} cannot be written as a text.");
        return (T)parse(text, names);
    }

    /// <summary>Runs the steps that had to wait until all assets were filled.</summary>
    public void Finish()
    {
        foreach (Action action in _afterwards) action();
        _afterwards.Clear();
    }

    private void Fill(object target, ContentSchema shape, JsonProperty given)
    {
        if (shape.Fields.TryGetValue(given.Name, out ContentField? field))
        {
            bool isNothing = given.Value.ValueKind == JsonValueKind.Null && field.IsNullable;
            Faults.Attempt(field.Name, () => field.Set(target, isNothing ? null : Read(given.Value, field.Type)));
        }
        else if (!StandsBesideFields(given.Name, target.GetType()))
        {
            Faults.AddAt(given.Name, $"is not known here{Spelling.Hint(given.Name, shape.Fields.Keys)}");
        }
    }

    /// <summary>
    /// Replaces missing lists of a wrong asset by empty ones, so that code that goes through all assets doesn't fail.
    /// </summary>
    private void LeaveListsEmpty(object target, ContentSchema shape)
    {
        foreach (ContentField field in shape.Required.Select(name => shape.Fields[name]))
        {
            if (field.Property.GetValue(target) is not null || CollectionReaderOf(field.Type) is not { } read) continue;
            field.Set(target, read(JsonElement.Parse(field.Type.GetGenericArguments().Length == 2 ? "{}" : "[]")));
        }
    }

    private object Read(JsonElement json, Type type)
    {
        if (!_readers.TryGetValue(type, out Func<JsonElement, object>? reader)) _readers[type] = reader = ReaderOf(type);
        return reader(json);
    }

    private Func<JsonElement, object> ReaderOf(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return json => Read(json, inner);
        if (ParserOf(type) is { } parse) return json => parse(json.Text(), Names);
        return CollectionReaderOf(type) ?? (json => ReadObject(json, type));
    }

    private Func<string, ContentNames, object>? ParserOf(Type type)
    {
        if (Parsers.TryGetValue(type, out Func<string, ContentNames, object>? parse)) return parse;
        if (ShelfOf(type) is { } shelf) return (name, _) => Refer(name, shelf, type);
        return type.IsEnum ? (text, _) => JsonValueExtensions.ParseEnum(text, type) : null;
    }

    private static object Refer(string name, ContentCollection shelf, Type type)
    {
        object asset = shelf.Find(name) ?? throw new FormatException(shelf.Lacks(name));
        return asset.GetType().IsAssignableTo(type)
            ? asset
            : throw new FormatException($"\"{name}\" cannot be used here: it is another type of {shelf.Folder}");
    }

    private object ReadObject(JsonElement json, Type type)
    {
        object target = Create(type, json);
        Fill(target, json);
        return target;
    }

    private Func<JsonElement, object>? CollectionReaderOf(Type type)
    {
        Type[] parts = type.IsArray ? [type.GetElementType()!] : type.GetGenericArguments();
        return parts switch
        {
            [var item] when item.MakeArrayType().IsAssignableTo(type) => Make(nameof(ReadArray), item),
            [var item] when type.IsAssignableTo(typeof(ICollection<>).MakeGenericType(item)) => Make(nameof(ReadCollection), type, item),
            [var key, var value] when typeof(Dictionary<,>).MakeGenericType(key, value).IsAssignableTo(type) =>
                Make(nameof(ReadDictionary), key, value),
            _ => null,
        };
    }

    private Func<JsonElement, object> Make(string reader, params Type[] types) =>
        GetType().GetMethod(reader, BindingFlags.NonPublic | BindingFlags.Instance)!
            .MakeGenericMethod(types).CreateDelegate<Func<JsonElement, object>>(this);

    private T[] ReadArray<T>(JsonElement json)
    {
        var items = new List<T>();
        ReadItems<T>(json, items.Add);
        return [.. items];
    }

    // Sets and dictionaries hash assets by their fields, so they are filled only when all assets are.
    private TCollection ReadCollection<TCollection, T>(JsonElement json) where TCollection : ICollection<T>, new()
    {
        var items = new TCollection();
        ReadItems<T>(json, item => _afterwards.Add(() => items.Add(item)));
        return items;
    }

    private void ReadItems<T>(JsonElement json, Action<T> add)
    {
        int number = 0;
        foreach (JsonElement item in json.Items()) Faults.Attempt($"[{number++}]", () => add(Read<T>(item)));
    }

    private Dictionary<TKey, TValue> ReadDictionary<TKey, TValue>(JsonElement json) where TKey : notnull
    {
        Func<string, ContentNames, object> parseKey = ParserOf(typeof(TKey))
            ?? throw new NotSupportedException($"{typeof(TKey)} cannot be written as the key of a dictionary.");
        var entries = new Dictionary<TKey, TValue>();
        foreach (JsonProperty entry in json.Fields())
        {
            Faults.Attempt(entry.Name, () =>
            {
                var key = (TKey)parseKey(entry.Name, Names);
                var value = Read<TValue>(entry.Value);
                _afterwards.Add(() => entries[key] = value);
            });
        }
        return entries;
    }

    private ContentSchema ShapeOf(Type type)
    {
        if (!_shapes.TryGetValue(type, out ContentSchema? shape)) _shapes[type] = shape = new ContentSchema(type);
        return shape;
    }

    /// <summary>Whether the store itself reads this property: name and labels of an asset, or the "is" that chooses its type.</summary>
    private bool StandsBesideFields(string name, Type type) => name switch
    {
        "name" or "labels" => ShelfOf(type) is not null,
        "is" => Choices.Values.Any(choices => choices.Values.Contains(type)),
        _ => false,
    };
}
