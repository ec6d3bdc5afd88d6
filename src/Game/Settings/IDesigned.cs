namespace VazuZududuv;

/// <summary>A settings object that the design data has more to say about.</summary>
public interface IDesigned
{
    /// <summary>Adds what follows from the record of the object's Guid.</summary>
    void OnCreate(Entity entity, BalanceManager balance);
}
