using System;

/// <summary>A spawned object that reports its destruction.</summary>
public interface IOnDestroyedFeedback
{
    event Action OnDestroyed;
}
