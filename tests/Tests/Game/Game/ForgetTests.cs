using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>
/// All tests share a process, so what one game leaves in a static field is found by the next. This reads the compiled
/// code of <c>Game.Forget</c> and of what it calls, and so also finds state that no test has touched yet.
/// </summary>
public sealed class ForgetTests
{
    const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<short, OpCode> _codes = typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    [Fact]
    public void No_static_state_survives_a_new_start()
    {
        var left = Survivors(typeof(Game).Assembly.GetTypes(), typeof(Game).GetMethod(nameof(Game.Forget), Statics)!);
        Assert.True(left.Count == 0,
            $"Reset these in a Forget() of their class, and call it in Game.Forget.cs; or mark scratch space and fixed tables [Lasting]:\n{string.Join('\n', left)}");
    }

    [Fact]
    public void What_is_forgotten_is_told_from_what_is_not() =>
        Assert.Equal(["Careless.Count", "Careless.Seen"], Survivors([typeof(Careless)], typeof(Careless).GetMethod(nameof(Careless.Forget))!));

    static class Careless
    {
        public static readonly List<int> Seen = [], Cleared = [];
        public static readonly int[] Table = [1];

        public static int Count { get; set; }
        public static bool IsOn { get; set; }

        public static void Forget()
        {
            IsOn = Count < 0;
            Cleared.Clear();
        }
    }

    static List<string> Survivors(Type[] types, MethodInfo forget)
    {
        var reset = new HashSet<int>();
        Follow(forget, reset, []);
        return
        [
            .. from type in types
               where !type.FullName!.Contains('<')
               from field in type.GetFields(Statics)
               let name = field.IsDefined(typeof(CompilerGeneratedAttribute)) && field.Name[0] == '<' ? field.Name[1..field.Name.IndexOf('>')] : field.Name
               where CanChange(field) && !reset.Contains(field.MetadataToken)
                   && !type.GetMember(name, Statics).Any(member => member.CustomAttributes.Any(mark => mark.AttributeType.Name == "LastingAttribute"))
               orderby type.Name, name
               select $"{type.Name}.{name}",
        ];
    }

    /// <summary>A field that can be set, or a fixed one whose object can be emptied.</summary>
    static bool CanChange(FieldInfo field) => !field.IsLiteral && (!field.IsInitOnly || field.FieldType.GetMethod("Clear", Type.EmptyTypes) != null);

    /// <summary>Collects the fields that a method sets, and the fixed ones that it works on, through all its calls in the same assembly.</summary>
    static void Follow(MethodBase method, HashSet<int> reset, HashSet<MethodBase> visited)
    {
        if (!visited.Add(method) || method.GetMethodBody()?.GetILAsByteArray() is not { } body)
            return;
        for (var at = 0; at < body.Length;)
        {
            var code = _codes[body[at] == 0xfe ? (short)(0xfe00 | body[at + 1]) : body[at]];
            at += code.Size;
            if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod)
            {
                var member = method.Module.ResolveMember(BitConverter.ToInt32(body, at), method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null)!;
                if (member.Module == method.Module && member is FieldInfo field && (code != OpCodes.Ldsfld || field.IsInitOnly))
                    reset.Add(field.MetadataToken);
                else if (member.Module == method.Module && member is MethodBase called && code == OpCodes.Call)
                    Follow(called, reset, visited);
            }
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };
        }
    }
}
