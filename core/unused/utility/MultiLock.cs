using System.Collections.Generic;

namespace QuenbyCore.Utility;

/// <summary>Locked for as long as at least one owner holds it.</summary>
public sealed class MultiLock
{
    private readonly HashSet<object> locks = [];

    public bool IsLocked => locks.Count > 0;

    /// <summary>True when this owner did not hold the lock yet.</summary>
    public bool Lock(object key) => locks.Add(key);

    /// <summary>True when this owner held the lock.</summary>
    public bool Unlock(object key) => locks.Remove(key);

    public void ResetLock() => locks.Clear();
}
