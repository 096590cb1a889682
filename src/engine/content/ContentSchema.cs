/*
 * Describes by reflection how to create an object of one type and which of its properties content
 * can set. The constructor does the reflection once, and ContentValues keeps one schema per type.
 * Create then gives an instance that holds only defaults, ContentField.Set puts in the values read
 * from JSON, and Required tells which names the JSON must have.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace engine;

/// <summary>The fields of a class that authors can fill in: all settable properties, by their camelCase names.</summary>
internal sealed class ContentSchema
{
    private readonly Type _type;
    private readonly ConstructorInfo? _constructor;
    private readonly object?[] _defaults; // arguments for the constructor

    public ContentSchema(Type type)
    {
        if (type.IsAbstract)
        {
            throw new NotSupportedException($"{type} is abstract. Register it in the content store as a kind, a value or a choice.");
        }
        _type = type;
        // The shortest public constructor wins. It is null for a struct that declares none, and
        // Create then falls back to the Activator.
        _constructor = type.GetConstructors().MinBy(constructor => constructor.GetParameters().Length);
        ParameterInfo[] parameters = _constructor?.GetParameters() ?? [];
        _defaults = [.. parameters.Select(DefaultOf)];

        var nullability = new NullabilityInfoContext();
        foreach (PropertyInfo property in type.GetProperties())
        {
            // An init accessor counts as a public setter, so the properties of a positional record
            // qualify.
            if (property.SetMethod is not { IsPublic: true } || property.GetIndexParameters().Length > 0) continue;
            ParameterInfo? parameter = parameters.FirstOrDefault(parameter => parameter.Name == property.Name);
            // With a record Item(string Name, int Count = 1), Name is required, while Count may be
            // left out and stays 1.
            bool isRequired = property.IsDefined(typeof(RequiredMemberAttribute)) || parameter is { HasDefaultValue: false };
            // Decides whether a JSON null is assigned as null or goes to the reader of the field's
            // type.
            bool isNullable = nullability.Create(property).WriteState == NullabilityState.Nullable;
            string name = JsonNamingPolicy.CamelCase.ConvertName(property.Name);
            // A property that hides an inherited one comes first, and is kept.
            Fields.TryAdd(name, new ContentField(name, property, isRequired, isNullable));
        }
        Required = [.. Fields.Keys.Where(name => Fields[name].IsRequired)];
    }

    public Dictionary<string, ContentField> Fields { get; } = [];
    public IReadOnlyList<string> Required { get; }

    /// <summary>Creates an instance without content.</summary>
    public object Create() =>
        _constructor?.Invoke(BindingFlags.DoNotWrapExceptions, binder: null, _defaults, culture: null) ?? Activator.CreateInstance(_type)!;

    private static object? DefaultOf(ParameterInfo parameter)
    {
        // A struct parameter with "= default" reports null as its default value, so it falls
        // through to the zeroed instance below.
        if (parameter.HasDefaultValue && parameter.DefaultValue is { } value) return value;
        return parameter.ParameterType.IsValueType ? Activator.CreateInstance(parameter.ParameterType) : null;
    }
}

/// <summary>A field that authors can fill in.</summary>
internal sealed record ContentField(string Name, PropertyInfo Property, bool IsRequired, bool IsNullable)
{
    public Type Type => Property.PropertyType;

    /// <summary>
    /// Without DoNotWrapExceptions, an exception from a setter would arrive inside a
    /// TargetInvocationException, and handlers for its own type would miss it.
    /// </summary>
    public void Set(object target, object? value) =>
        Property.SetValue(target, value, BindingFlags.DoNotWrapExceptions, binder: null, index: null, culture: null);
}
