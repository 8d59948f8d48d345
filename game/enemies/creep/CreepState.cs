/// <summary>States of the toad's behaviour.</summary>
public enum CreepState
{
    Hidden = 0,
    LoomingCrush = 1,
    LoomingCrushVulnerable = 2,
    /// <summary>
    /// Lasts until the animator reports that the drop has begun.
    /// </summary>
    LoomingEnd = 3,
    CrushStart = 4,
    CrushVulnerableStart = 5,
    /// <summary>
    /// Follows either drop, whereas CrushHitProjectiles follows only CrushStart.
    /// </summary>
    CrushHit = 6,
    CrushHitProjectiles = 7,
    Vulnerable = 8,
    VulnerableEnd = 9,
    GettingUp = 10,
    GettingUpEnd = 11,
    Hiding = 12,
    Landing = 13,
    Landed = 14,
    StartTalk = 15,
    Talk = 16,
    StartSing = 17,
    Sing = 18,
}
