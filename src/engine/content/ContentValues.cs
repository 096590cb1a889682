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
    private readonly Dictionary<Type, ContentSchema> _schemas = [];
    private readonly List<Action> _deferredSteps = [];
    private readonly Dictionary<Type, Func<JsonElement, object>> _readers = new()
    {
        [typeof(bool)] = json => json.Flag(),
        [typeof(int)] = json => json.Number<int>("a whole number"),
        [typeof(long)] = json => json.Number<long>("a whole number"),
        [typeof(float)] = json => json.Number(),
        [typeof(double)] = json => json.Number<double>("a number"),
        [typeof(Vector2)] = json => json.Point(),
        [typeof(Rect)] = json => json.Area(),
        [typeof(FloatRange)] = json => new FloatRange(json.Point().X, json.Point().Y),
        [typeof(AnimationFrame)] = json => new AnimationFrame((int)json.Point().X, json.Point().Y),
    };

    public ContentValues() => Names = new ContentNames(this, Faults);

    public ContentFaults Faults { get; } = new();

    /// <summary>Resolves asset names in JSON files.</summary>
    public ContentNames Names { get; }
    public Dictionary<Type, ContentCollection> AssetCollections { get; } = [];

    /// <summary>For a base type, the subclasses by the names that authors write in "is".</summary>
    public Dictionary<Type, IReadOnlyDictionary<string, Type>> Choices { get; } = [];

    /// <summary>Checks for whole assets, by type.</summary>
    public Dictionary<Type, Func<object, IEnumerable<(string Field, string Fault)>>> Checks { get; } = [];

    /// <summary>Parsers for values that are written as text. Those for numbers are only used for dictionary keys and in scripts.</summary>
    public Dictionary<Type, Func<string, ContentNames, object>> Parsers { get; } = new()
    {
        [typeof(string)] = (text, _) => text,
        [typeof(int)] = (text, _) => int.Parse(text, CultureInfo.InvariantCulture),
        [typeof(float)] = (text, _) => float.Parse(text, CultureInfo.InvariantCulture),
        [typeof(Color)] = (text, _) => Color.Hex(text),
    };

    public ContentCollection? AssetCollectionOf(Type type) =>
        AssetCollections.Values.FirstOrDefault(collection => type.IsAssignableTo(collection.Type));

    /// <summary>Creates an instance without content. If there is a choice of types, the JSON names one.</summary>
    public object Create(Type type, JsonElement json)
    {
        if (!Choices.TryGetValue(type, out IReadOnlyDictionary<string, Type>? choices))
        {
            json.RequireObject();
            return SchemaOf(type).Create();
        }
        string? typeName = ReadTypeName(json);
        if (typeName is null && !type.IsAbstract) return SchemaOf(type).Create();
        if (choices.TryGetValue(typeName ?? "", out Type? choice)) return SchemaOf(choice).Create();
        throw new FormatException($"\"is\" must be one of {string.Join(", ", choices.Keys)}, not \"{typeName}\"");
    }

    /// <summary>Like <see cref="Fill"/>, for an asset. Its <c>name</c> gets the prefix that the file has left out.</summary>
    public void FillAsset(object asset, JsonElement json, string fullName)
    {
        Fill(asset, json);
        bool isShort = !json.GetProperty("name").ValueEquals(fullName);
        if (isShort && SchemaOf(asset.GetType()).Fields.TryGetValue("name", out ContentField? field)) field.Set(asset, fullName);
    }

    /// <summary>Sets all fields of an object that the JSON gives, and reports required ones that are missing.</summary>
    public void Fill(object target, JsonElement json)
    {
        ContentSchema schema = SchemaOf(target.GetType());
        bool hasFields = json.ValueKind == JsonValueKind.Object; // else only a type name, such as "end"
        if (hasFields)
        {
            foreach (JsonProperty property in json.EnumerateObject()) FillField(target, schema, property);
        }
        foreach (string name in schema.Required)
        {
            if (!hasFields || !json.TryGetProperty(name, out _)) Faults.AddAt(name, "is missing");
        }
        if (Faults.IsCurrentAssetFaulty) FillMissingLists(target, schema);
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
    public void RunDeferredSteps()
    {
        foreach (Action step in _deferredSteps) step();
        _deferredSteps.Clear();
    }

    /// <summary>The "is" of an object, or a type name that stands alone. Null if the JSON names no type.</summary>
    private static string? ReadTypeName(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.Object) return json.Text();
        return json.TryGetProperty("is", out JsonElement typeName) ? typeName.Text() : null;
    }

    private void FillField(object target, ContentSchema schema, JsonProperty property)
    {
        if (schema.Fields.TryGetValue(property.Name, out ContentField? field))
        {
            bool isNull = property.Value.ValueKind == JsonValueKind.Null && field.IsNullable;
            Faults.Attempt(field.Name, () => field.Set(target, isNull ? null : Read(property.Value, field.Type)));
        }
        else if (!IsReservedName(property.Name, target.GetType()))
        {
            Faults.AddAt(property.Name, $"is not known here{Spelling.Hint(property.Name, schema.Fields.Keys)}");
        }
    }

    /// <summary>
    /// Replaces missing lists of a wrong asset by empty ones, so that code that goes through all assets doesn't fail.
    /// </summary>
    private void FillMissingLists(object target, ContentSchema schema)
    {
        foreach (ContentField field in schema.Required.Select(name => schema.Fields[name]))
        {
            if (field.Property.GetValue(target) is not null || CollectionReaderOf(field.Type) is not { } read) continue;
            bool isDictionary = field.Type.GetGenericArguments().Length == 2;
            field.Set(target, read(JsonElement.Parse(isDictionary ? "{}" : "[]")));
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
        if (AssetCollectionOf(type) is { } collection) return (name, _) => ResolveReference(name, collection, type);
        return type.IsEnum ? (text, _) => JsonValueExtensions.ParseEnum(text, type) : null;
    }

    private static object ResolveReference(string name, ContentCollection collection, Type type)
    {
        object asset = collection.Find(name) ?? throw new FormatException(collection.DescribeMissing(name));
        return asset.GetType().IsAssignableTo(type)
            ? asset
            : throw new FormatException($"\"{name}\" cannot be used here: it is another type of {collection.Folder}");
    }

    private object ReadObject(JsonElement json, Type type)
    {
        object target = Create(type, json);
        Fill(target, json);
        return target;
    }

    private Func<JsonElement, object>? CollectionReaderOf(Type type)
    {
        Type[] typeArguments = type.IsArray ? [type.GetElementType()!] : type.GetGenericArguments();
        return typeArguments switch
        {
            [var itemType] when itemType.MakeArrayType().IsAssignableTo(type) => CreateReader(nameof(ReadArray), itemType),
            [var itemType] when type.IsAssignableTo(typeof(ICollection<>).MakeGenericType(itemType)) =>
                CreateReader(nameof(ReadCollection), type, itemType),
            [var keyType, var valueType] when typeof(Dictionary<,>).MakeGenericType(keyType, valueType).IsAssignableTo(type) =>
                CreateReader(nameof(ReadDictionary), keyType, valueType),
            _ => null,
        };
    }

    private Func<JsonElement, object> CreateReader(string reader, params Type[] types) =>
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
        ReadItems<T>(json, item => _deferredSteps.Add(() => items.Add(item)));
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
                _deferredSteps.Add(() => entries[key] = value);
            });
        }
        return entries;
    }

    private ContentSchema SchemaOf(Type type)
    {
        if (!_schemas.TryGetValue(type, out ContentSchema? schema)) _schemas[type] = schema = new ContentSchema(type);
        return schema;
    }

    /// <summary>Whether the store itself reads this property: name and labels of an asset, or the "is" that chooses its type.</summary>
    private bool IsReservedName(string name, Type type) => name switch
    {
        "name" or "labels" => AssetCollectionOf(type) is not null,
        "is" => Choices.Values.Any(choices => choices.Values.Contains(type)),
        _ => false,
    };
}
