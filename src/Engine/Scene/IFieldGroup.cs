namespace Engine;

/// <summary>A plain class or struct whose marked fields belong to the behaviour that holds it.</summary>
public interface IFieldGroup;
