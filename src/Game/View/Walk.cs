namespace VazuZududuv;

/// <summary>Wanders about the field: an animal or a pet.</summary>
public struct Walk : IFieldObjectSettings;
