/*
 * Binds a handler written as text to a method on a behaviour, and calls it later by reflection.
 * Find settles the target while the template is read; Invoke looks the method up again through
 * MethodOf and converts the argument then, so text that doesn't fit the parameter makes the call
 * do nothing.
 */
using System.Reflection;

namespace Engine;

/// <summary>A handler that a template names: <c>click="RewindPurchaseTime"</c> or <c>click="Select(3)"</c>.</summary>
public sealed class TemplateCall : IFieldGroup
{
    [Field] Behaviour? _target;
    [Field] string _method = "";
    [Field] string? _argument;

    /// <summary>Finds the nearest behaviour at or above the object that has such a method; null when there is none.</summary>
    internal static TemplateCall? Find(SceneObject from, string text)
    {
        // "Select(3)" gives "Select" and "3". Without a bracket the argument is null and a method
        // without parameters is sought; "Select()" gives empty text, which still asks for one
        // parameter.
        var bracket = text.IndexOf('(');
        var method = bracket < 0 ? text : text[..bracket];
        var argument = bracket < 0 ? null : text[(bracket + 1)..].TrimEnd(')');
        for (var at = from; at != null; at = at.Parent)
            foreach (var behaviour in at.Behaviours)
                if (MethodOf(behaviour, method, argument) != null)
                    return new TemplateCall { _target = behaviour, _method = method, _argument = argument };
        return null;
    }

    public void Invoke()
    {
        if (!_target.Exists() || MethodOf(_target, _method, _argument) is not { } method)
            return;
        var parameters = method.GetParameters();
        if (parameters.Length == 0)
            method.Invoke(_target, null);
        else if (FieldText.TryParse(parameters[0].ParameterType, _argument!, out var value))
            method.Invoke(_target, [value]);
    }

    /// <summary>
    /// Compares the name and the number of parameters, not their type, so of two overloads with one
    /// parameter the first that reflection lists is taken. Private methods count only if the
    /// behaviour's own class declares them.
    /// </summary>
    static MethodInfo? MethodOf(Behaviour target, string name, string? argument)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var method in target.GetType().GetMethods(any))
            if (method.Name == name && method.GetParameters().Length == (argument == null ? 0 : 1))
                return method;
        return null;
    }
}
