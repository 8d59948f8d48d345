/// <summary>A component that is notified when its object leaves the pool or returns to it.</summary>
public interface IPoolable
{
    /// <summary>Called when the object has been taken from the pool and activated.</summary>
    void Allocate();

    /// <summary>Called when the object returns to the pool.</summary>
    void Free();
}
