using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Compiles code on another thread while the player looks at the game. Otherwise each method is compiled in the frame that
/// first calls it, which is most of what a dialog costs when it first opens.
/// </summary>
public static class Precompiler
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    internal static Task? Work { get; private set; }

    /// <summary>Compiles the engine and the game. Once in a process, and only where somebody watches.</summary>
    public static void Start(Assembly game)
    {
        if (Window.IsOpen)
            Work ??= Task.Run(() => Compile([.. typeof(Precompiler).Assembly.GetTypes(), .. game.GetTypes()]));
    }

    static void Compile(Type[] types)
    {
        foreach (var type in types.Where(type => !type.IsSubclassOf(typeof(Delegate))))
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (method is { IsAbstract: false, ContainsGenericParameters: false } && !type.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
