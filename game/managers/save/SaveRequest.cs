using System;
using Engine;

/// <summary>A request for a snapshot, with a callback for its completion.</summary>
public struct SaveRequest(Vector3 playerPosition, Quaternion playerRotation, bool force, Action? callback)
{
    public readonly Vector3 playerPosition = playerPosition;
    public readonly Quaternion playerRotation = playerRotation;

    /// <summary>Whether to take a snapshot even if the previous one is recent.</summary>
    public bool force = force;

    public Action? callback = callback;

    public void AddCallback(Action? callback) => this.callback += callback;
    public readonly void InvokeCallback() => callback?.Invoke();
}
