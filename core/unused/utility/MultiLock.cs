using System.Collections.Generic;

namespace QuenbyCore.Utility;

/// <summary>A lock that stays locked as long as at least one owner holds it.</summary>
public sealed class MultiLock
{
    private readonly HashSet<object> locks = [];

    public bool IsLocked => locks.Count > 0;

    /// <summary>Returns false if that owner already held the lock.</summary>
    public bool Lock(object key) => locks.Add(key);

    /// <summary>Returns false if that owner didn't hold the lock.</summary>
    public bool Unlock(object key) => locks.Remove(key);

    public void ResetLock() => locks.Clear();
}
