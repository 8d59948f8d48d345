/// <summary>What a step from one version of the saved form to the next has done. Of several the heaviest counts.</summary>
public enum SaveUpgradeResult
{
    None = 0,
    Upgraded = 1,

    /// <summary>Too old to be of use.</summary>
    Discarded = 2,

    /// <summary>All chunks have been replaced.</summary>
    UpgradedAll = 3,

    Failed = 4,
}
