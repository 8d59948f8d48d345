/// <summary>What the toad can be asked to do. It does one thing after another.</summary>
public enum CreepAction
{
    CrushStanding = 0,
    Hide = 1,
    Land = 2,

    /// <summary>It lands on its back.</summary>
    CrushVulnerable = 3,
    Sing = 4,
    Talk = 5,
}
