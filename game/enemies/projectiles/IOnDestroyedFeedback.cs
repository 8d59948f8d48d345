using System;

/// <summary>A spawned object that raises an event when it is destroyed.</summary>
public interface IOnDestroyedFeedback
{
    event Action OnDestroyed;
}
