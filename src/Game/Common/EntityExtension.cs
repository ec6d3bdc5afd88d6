using System.Runtime.CompilerServices;
using Flow;

namespace VazuZududuv;

public static class EntityExtension
{
    public static string? GetId(this Entity entity) => entity.Match(out ID id) ? id.Value : null;
}
