using System;
using Engine;

/// <summary>A wish for a snapshot, and who waits for its answer.</summary>
public struct SaveRequest(Vector3 playerPosition, Quaternion playerRotation, bool force, Action? callback)
{
    public readonly Vector3 playerPosition = playerPosition;
    public readonly Quaternion playerRotation = playerRotation;

    /// <summary>Also when the last snapshot is young.</summary>
    public bool force = force;

    public Action? callback = callback;

    public void AddCallback(Action? callback) => this.callback += callback;
    public readonly void InvokeCallback() => callback?.Invoke();
}
