/*
 * Walks the graph of live objects by reflection and counts those of interest by name. `CountAll`
 * takes the static fields of the game's assemblies as roots, and `Visit` then follows fields,
 * array entries and listeners until the stack is empty. An object that nothing reachable refers to
 * is therefore not counted, even if it has not been collected yet.
 */
using System.Collections;
using System.Reflection;

namespace core.tests;

/// <summary>Counts all objects that the running game refers to: event listeners, coroutines, components and scene objects.</summary>
internal sealed class LiveObjectCounter
{
    /// <summary>
    /// `GetFields` leaves out private fields of base types, so `Visit` reads each level of the
    /// hierarchy separately.
    /// </summary>
    private const BindingFlags DeclaredMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly[] s_gameAssemblies = [typeof(Stage).Assembly, typeof(GLOBAL).Assembly];

    /// <summary>
    /// Compares by identity, so that two equal but distinct objects both count, and cycles end.
    /// </summary>
    private readonly HashSet<object> _visited = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// An explicit stack, because recursion through long chains of references could overflow the
    /// call stack.
    /// </summary>
    private readonly Stack<object> _toVisit = new();
    private readonly SortedDictionary<string, int> _counts = new(StringComparer.Ordinal);

    /// <summary>Number of objects of each kind.</summary>
    public static IReadOnlyDictionary<string, int> CountAll()
    {
        var counter = new LiveObjectCounter();
        // Static fields of open generic types have no single value and cannot be read.
        foreach (Type type in s_gameAssemblies.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => !type.ContainsGenericParameters))
        {
            foreach (FieldInfo field in type.GetFields(DeclaredMembers | BindingFlags.Static)) counter.AddToVisit(field.GetValue(null));
        }
        while (counter._toVisit.TryPop(out object? next)) counter.Visit(next);
        return counter._counts;
    }

    private void AddToVisit(object? value)
    {
        if (value is null or string or MemberInfo or Pointer) return;
        Type type = value.GetType();
        if (type.IsPrimitive || type.IsEnum) return;

        // Reading a struct field boxes a new copy each time, so identity says nothing about
        // structs and they are visited each time.
        if (type.IsValueType || _visited.Add(value)) _toVisit.Push(value);
    }

    private void Visit(object value)
    {
        switch (value)
        {
            case Delegate listeners:
                foreach (Delegate listener in listeners.GetInvocationList())
                {
                    Count($"{listener.Method.DeclaringType}.{listener.Method.Name}");
                    AddToVisit(listener.Target);
                }
                return;
            case Array entries:
                if (!entries.GetType().GetElementType()!.IsPrimitive) foreach (object? entry in entries) AddToVisit(entry);
                return;
            // Breaks instead of returning, so the fields are followed too; an iterator keeps its
            // local variables there.
            case SceneObject or Component or Coroutine or IEnumerator:
                Count($"{value.GetType()}");
                break;
        }
        for (Type? type = value.GetType(); type is not null && ShouldInspect(type); type = type.BaseType)
        {
            foreach (FieldInfo field in type.GetFields(DeclaredMembers | BindingFlags.Instance)) AddToVisit(field.GetValue(value));
        }
    }

    private void Count(string name) => _counts[name] = _counts.GetValueOrDefault(name) + 1;

    // Of the .NET types, only those that refer to other objects.
    private static bool ShouldInspect(Type type) =>
        s_gameAssemblies.Contains(type.Assembly) || type.Namespace is "System" or "System.Runtime.CompilerServices"
        || type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) == true;
}
