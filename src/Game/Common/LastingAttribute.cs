namespace VazuZududuv;

/// <summary>
/// Marks static state that may outlive a game, because no game can tell: scratch space that is cleared before each use,
/// pools, tables that never change. All other static state is reset by a <c>Forget()</c> that <c>Game.Forget</c> calls.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
sealed class LastingAttribute : Attribute;
