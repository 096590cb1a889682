using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace tovarine.util;

/// <summary>
/// Finds types by reflection, always in the same order: by assembly, then by declaration. The game has explicit lists of types
/// instead. Not used by the game.
/// </summary>
public static class ReflectionUtil
{
    /// <summary>All loaded assemblies.</summary>
    public static IReadOnlyList<Assembly> Modules => AppDomain.CurrentDomain.GetAssemblies();

    public static void ForEachType(Action<Type> action) => ForEachType(Modules, action);

    public static void ForEachType(IEnumerable<Assembly> modules, Action<Type> action)
    {
        foreach (Assembly module in modules) TypesOf(module).ForEach(action);
    }

    /// <summary>
    /// Calls the action for all direct and indirect subclasses of a class. Implementations of an interface don't count.
    /// </summary>
    public static void ForEachSubclass<T>(IEnumerable<Assembly> modules, Action<Type> action) =>
        ForEachSubclass<T>(modules, (_, type) => action(type));

    /// <summary>Calls the action for all subclasses of a class, with the index of each among all types of its assembly.</summary>
    public static void ForEachSubclass<T>(IEnumerable<Assembly> modules, Action<int, Type> action)
    {
        foreach (Assembly module in modules)
        {
            foreach ((int index, Type type) in TypesOf(module).Index())
            {
                if (type.IsSubclassOf(typeof(T))) action(index, type);
            }
        }
    }

    public static List<Type> GetSubclasses<T>() => GetSubclasses(typeof(T));
    public static List<Type> GetSubclasses(Type parent) => [.. Modules.SelectMany(TypesOf).Where(type => type.IsSubclassOf(parent))];

    public static Type[] GetTypesWithAttribute<T>() where T : Attribute =>
        [.. Modules.SelectMany(TypesOf).Where(static type => type.TryGetAttribute<T>(out _))];

    /// <summary>Calls the action for all static methods, public or not. Inherited ones are left out.</summary>
    public static void ForEachStaticMethod(Action<MethodInfo> action)
    {
        const BindingFlags flags = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        ForEachType(type => type.GetMethods(flags).ForEach(action));
    }

    public static Dictionary<MethodInfo, T> GetStaticMethodsWithAttribute<T>() where T : Attribute
    {
        var methods = new Dictionary<MethodInfo, T>();
        ForEachStaticMethod(method =>
        {
            if (method.TryGetAttribute(out T? attribute)) methods.Add(method, attribute);
        });
        return methods;
    }

    /// <summary>Finds an attribute of a member, also an inherited one.</summary>
    public static bool TryGetAttribute<T>(this MemberInfo member, [NotNullWhen(true)] out T? attribute) where T : Attribute
    {
        attribute = member.GetCustomAttribute<T>(inherit: true);
        return attribute is not null;
    }

    /// <summary>Returns the fields of a type, then the private fields of its base classes, each field once.</summary>
    /// <param name="type">Type to search.</param>
    /// <param name="flags">Selects public, private or static fields.</param>
    /// <param name="end">Base class at which the search stops; null to search them all.</param>
    public static FieldInfo[] GetAllFields(Type type, BindingFlags flags, Type? end = null)
    {
        List<FieldInfo> fields = [.. type.GetFields(flags)];
        for (Type? parent = type; parent is not null && parent != end; parent = parent.BaseType) fields.AddRange(parent.GetFields(flags));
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
            return error.Types.OfType<Type>(); // some packages lack optional parts
        }
    }
}
