/// <summary>Result of an upgrade from one save version to the next. Several steps result in the highest of their values.</summary>
public enum SaveUpgradeResult
{
    None = 0,
    Upgraded = 1,

    /// <summary>The save or chunk is too old to be used.</summary>
    Discarded = 2,

    /// <summary>All chunks have been replaced.</summary>
    UpgradedAll = 3,

    Failed = 4,
}
