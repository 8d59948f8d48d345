/// <summary>A component of something that comes from a pool and goes back there.</summary>
public interface IPoolable
{
    /// <summary>Taken from the pool, and active: a new life begins.</summary>
    void Allocate();

    /// <summary>On the way back.</summary>
    void Free();
}
