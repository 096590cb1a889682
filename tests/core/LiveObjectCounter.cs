using System.Collections;
using System.Reflection;

namespace core.tests;

/// <summary>Counts all objects that the running game refers to: event listeners, coroutines, components and scene objects.</summary>
internal sealed class Census
{
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly[] s_ours = [typeof(Stage).Assembly, typeof(GLOBAL).Assembly];

    private readonly HashSet<object> _known = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<object> _toVisit = new();
    private readonly SortedDictionary<string, int> _counts = new(StringComparer.Ordinal);

    /// <summary>Number of objects of each kind.</summary>
    public static IReadOnlyDictionary<string, int> Take()
    {
        var census = new Census();
        foreach (Type type in s_ours.SelectMany(static ours => ours.GetTypes()).Where(static type => !type.ContainsGenericParameters))
        {
            foreach (FieldInfo field in type.GetFields(Own | BindingFlags.Static)) census.Meet(field.GetValue(null));
        }
        while (census._toVisit.TryPop(out object? met)) census.Visit(met);
        return census._counts;
    }

    private void Meet(object? thing)
    {
        if (thing is null or string or MemberInfo or Pointer) return;
        if (thing.GetType() is { IsPrimitive: false, IsEnum: false } type && (type.IsValueType || _known.Add(thing))) _toVisit.Push(thing);
    }

    private void Visit(object thing)
    {
        switch (thing)
        {
            case Delegate listeners:
                foreach (Delegate listener in listeners.GetInvocationList())
                {
                    Count($"{listener.Method.DeclaringType}.{listener.Method.Name}");
                    Meet(listener.Target);
                }
                return;
            case Array entries:
                if (!entries.GetType().GetElementType()!.IsPrimitive) foreach (object? entry in entries) Meet(entry);
                return;
            case SceneObject or Component or Coroutine or IEnumerator:
                Count($"{thing.GetType()}");
                break;
        }
        for (Type? type = thing.GetType(); type is not null && IsOpen(type); type = type.BaseType)
        {
            foreach (FieldInfo field in type.GetFields(Own | BindingFlags.Instance)) Meet(field.GetValue(thing));
        }
    }

    private void Count(string name) => _counts[name] = _counts.GetValueOrDefault(name) + 1;

    // Of the .NET types, only those that refer to other objects.
    private static bool IsOpen(Type type) =>
        s_ours.Contains(type.Assembly) || type.Namespace is "System" or "System.Runtime.CompilerServices"
        || type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) == true;
}
