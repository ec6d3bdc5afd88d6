namespace VazuZududuv;

/// <summary>Marks what a quest or tutorial file may name as its "$type". A base class marks its whole family.</summary>
public interface IQuestData;
