using System.Reflection;
using System.Runtime.CompilerServices;

namespace engine;

/// <summary>
/// Compiles methods before their first call (JIT warm-up). Otherwise the first frame of a panel or a mini-game would have to
/// compile hundreds of them, which takes longer than three frames.
/// </summary>
public static class JitWarmup
{
    private const BindingFlags DeclaredMembers =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Compiles the whole game and the engine without running them, on a thread of its own. Takes about a second.
    /// </summary>
    public static Task Compile(Assembly game) => Task.Factory.StartNew(
        () => Compile([.. game.GetTypes(), .. typeof(JitWarmup).Assembly.GetTypes()]),
        CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    private static void Compile(Type[] types)
    {
        foreach (MethodBase method in types.SelectMany(MethodsOf))
        {
            // The type arguments of generic methods are only known when they are called.
            if (!method.ContainsGenericParameters && method.GetMethodBody() is not null) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }

    private static IEnumerable<MethodBase> MethodsOf(Type type) =>
        [.. type.GetConstructors(DeclaredMembers), .. type.GetMethods(DeclaredMembers)];
}
