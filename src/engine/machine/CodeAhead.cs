using System.Reflection;
using System.Runtime.CompilerServices;

namespace engine;

/// <summary>
/// Has code compiled before it is wanted. Left to itself the runtime compiles each method when it is first called, and the
/// frame in which she first opens a panel or takes up a pan has to wait for hundreds of them: longer than three frames last.
/// </summary>
public static class CodeAhead
{
    private const BindingFlags Own =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Goes through the whole program and the engine, on a thread of its own: a second of work for one core. None of it runs.
    /// </summary>
    public static Task Compile(Assembly program) => Task.Factory.StartNew(
        () => Compile([.. program.GetTypes(), .. typeof(CodeAhead).Assembly.GetTypes()]),
        CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    private static void Compile(Type[] types)
    {
        foreach (MethodBase method in types.SelectMany(static type => type.GetConstructors(Own).Concat<MethodBase>(type.GetMethods(Own))))
        {
            // Of a generic one only the call says for what it has to be compiled.
            if (!method.ContainsGenericParameters && method.GetMethodBody() is not null) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
