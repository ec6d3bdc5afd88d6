using System.Reflection;
using System.Runtime;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Compiles code on another thread while the player looks at the game. Otherwise each method is compiled in the frame that
/// first calls it, which is most of what a dialog costs when it first opens.
/// </summary>
public static class Precompiler
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    const double Patience = 0.5;

    internal static Task? Work { get; private set; }

    /// <summary>
    /// Has another thread compile what the last start needed, in its order, and notes what this one needs. Two fifths of a
    /// start are compiling. The runtime passes over notes that are damaged or of another build.
    /// </summary>
    public static void FollowLastStart(string folder)
    {
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.profile");
    }

    /// <summary>Compiles the engine and the game. Once in a process, and only where somebody watches.</summary>
    public static void Start(Assembly game)
    {
        // The first frames still belong to the start, and need the compiler themselves.
        if (Window.IsOpen && Work == null)
            Delay.AfterRealTime(Patience, () => Work ??= Task.Run(() =>
            {
                ProfileOptimization.StartProfile(null);
                Compile([.. typeof(Precompiler).Assembly.GetTypes(), .. game.GetTypes()]);
            }));
    }

    static void Compile(Type[] types)
    {
        foreach (var type in types.Where(type => !type.IsSubclassOf(typeof(Delegate))))
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (method is { IsAbstract: false, ContainsGenericParameters: false } && !type.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
