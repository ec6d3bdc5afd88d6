/*
 * Describes filters as types that nest. The structs hold no data and matter only as type
 * arguments, while the interface on each tells how its parts combine. For more than four parts,
 * one group goes inside another, as in With<With<A, B, C>, D>.
 */
namespace Flow;

/// <summary>
/// Sets groups apart from single components, which are filters as well and can stand beside a group
/// in the same list.
/// </summary>
interface IFilterGroup : IFilter;
interface IWith : IFilterGroup;
interface IWithout : IFilterGroup;
interface IWithAny : IFilterGroup;

/// <summary>Every entity. Inside another filter it counts as absent.</summary>
public readonly struct Empty : IFilter;

/// <summary>All of these.</summary>
public readonly struct With<T1> : IWith where T1 : IFilter;
public readonly struct With<T1, T2> : IWith where T1 : IFilter where T2 : IFilter;
public readonly struct With<T1, T2, T3> : IWith where T1 : IFilter where T2 : IFilter where T3 : IFilter;
public readonly struct With<T1, T2, T3, T4> : IWith where T1 : IFilter where T2 : IFilter where T3 : IFilter where T4 : IFilter;

/// <summary>None of these.</summary>
public readonly struct Without<T1> : IWithout where T1 : IFilter;
/// <summary>
/// One of them is enough to rule an entity out.
/// </summary>
public readonly struct Without<T1, T2> : IWithout where T1 : IFilter where T2 : IFilter;
public readonly struct Without<T1, T2, T3> : IWithout where T1 : IFilter where T2 : IFilter where T3 : IFilter;
public readonly struct Without<T1, T2, T3, T4> : IWithout where T1 : IFilter where T2 : IFilter where T3 : IFilter where T4 : IFilter;

/// <summary>At least one of these.</summary>
public readonly struct WithAny<T1, T2> : IWithAny where T1 : IFilter where T2 : IFilter;
/// <summary>
/// A part may be a group too: WithAny&lt;With&lt;A, B&gt;, C&gt; takes entities with both A and B,
/// and those with C.
/// </summary>
public readonly struct WithAny<T1, T2, T3> : IWithAny where T1 : IFilter where T2 : IFilter where T3 : IFilter;
public readonly struct WithAny<T1, T2, T3, T4> : IWithAny where T1 : IFilter where T2 : IFilter where T3 : IFilter where T4 : IFilter;
