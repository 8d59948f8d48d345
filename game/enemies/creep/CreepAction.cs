/// <summary>Actions that the toad carries out one after another.</summary>
public enum CreepAction
{
    CrushStanding = 0,
    Hide = 1,
    Land = 2,

    /// <summary>The toad drops and lands on its back.</summary>
    CrushVulnerable = 3,
    Sing = 4,
    Talk = 5,
}
