using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace tovarine.util;

/// <summary>
/// Walks through the types of a program, for tools and tests. The game itself keeps lists of what it needs to find. The order
/// is always the same: module by module, and in each as its types were declared.
/// </summary>
public static class ReflectionUtil
{
    /// <summary>All that is loaded.</summary>
    public static IReadOnlyList<Assembly> Modules => AppDomain.CurrentDomain.GetAssemblies();

    public static void ForEachType(Action<Type> action) => ForEachType(Modules, action);

    public static void ForEachType(IEnumerable<Assembly> modules, Action<Type> action)
    {
        foreach (Assembly module in modules) TypesOf(module).ForEach(action);
    }

    /// <summary>All heirs of a class, however far down. Whoever only implements an interface is none.</summary>
    public static void ForEachSubclass<T>(IEnumerable<Assembly> modules, Action<Type> action) =>
        ForEachSubclass<T>(modules, (_, type) => action(type));

    /// <summary>The same, with the place of each among all types of its module.</summary>
    public static void ForEachSubclass<T>(IEnumerable<Assembly> modules, Action<int, Type> action)
    {
        foreach (Assembly module in modules)
        {
            foreach ((int place, Type type) in TypesOf(module).Index())
            {
                if (type.IsSubclassOf(typeof(T))) action(place, type);
            }
        }
    }

    public static List<Type> GetSubclasses<T>() => GetSubclasses(typeof(T));
    public static List<Type> GetSubclasses(Type parent) => [.. Modules.SelectMany(TypesOf).Where(type => type.IsSubclassOf(parent))];

    public static Type[] GetTypesWithAttribute<T>() where T : Attribute =>
        [.. Modules.SelectMany(TypesOf).Where(static type => type.TryGetAttribute<T>(out _))];

    /// <summary>Those that each type declares itself, whoever may call them.</summary>
    public static void ForEachStaticMethod(Action<MethodInfo> action)
    {
        const BindingFlags own = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        ForEachType(type => type.GetMethods(own).ForEach(action));
    }

    public static Dictionary<MethodInfo, T> GetStaticMethodsWithAttribute<T>() where T : Attribute
    {
        var marked = new Dictionary<MethodInfo, T>();
        ForEachStaticMethod(method =>
        {
            if (method.TryGetAttribute(out T? mark)) marked.Add(method, mark);
        });
        return marked;
    }

    /// <summary>Also finds what a member has inherited.</summary>
    public static bool TryGetAttribute<T>(this MemberInfo member, [NotNullWhen(true)] out T? attribute) where T : Attribute
    {
        attribute = member.GetCustomAttribute<T>(inherit: true);
        return attribute is not null;
    }

    /// <summary>Its own fields first, then what its parents keep to themselves, each field once.</summary>
    /// <param name="type">Whose.</param>
    /// <param name="which">Public ones, private ones, static ones.</param>
    /// <param name="end">The parent that is not asked any more; without one, all are.</param>
    public static FieldInfo[] GetAllFields(Type type, BindingFlags which, Type? end = null)
    {
        List<FieldInfo> fields = [.. type.GetFields(which)];
        for (Type? parent = type; parent is not null && parent != end; parent = parent.BaseType) fields.AddRange(parent.GetFields(which));
        return [.. fields.DistinctBy(static field => (field.DeclaringType, field.Name))];
    }

    private static IEnumerable<Type> TypesOf(Assembly module)
    {
        try
        {
            return module.GetTypes();
        }
        catch (ReflectionTypeLoadException error)
        {
            return error.Types.OfType<Type>(); // a package may have parts for something that is not there
        }
    }
}
