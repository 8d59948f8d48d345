using System;

/// <summary>Something spawned that tells its end.</summary>
public interface IOnDestroyedFeedback
{
    event Action OnDestroyed;
}
