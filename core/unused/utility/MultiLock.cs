using System.Collections.Generic;

namespace QuenbyCore.Utility;

/// <summary>A lock that stays locked as long as at least one owner holds it.</summary>
public sealed class MultiLock
{
    private readonly HashSet<object> locks = [];

    public bool IsLocked => locks.Count > 0;

    /// <summary>Adds a lock for the given owner. Returns false if this owner already held one.</summary>
    public bool Lock(object key) => locks.Add(key);

    /// <summary>Releases the lock of the given owner. Returns false if this owner didn't hold it.</summary>
    public bool Unlock(object key) => locks.Remove(key);

    public void ResetLock() => locks.Clear();
}
