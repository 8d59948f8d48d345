/// <summary>The names must be the same as in the toad's animator.</summary>
public enum CreepAnimatorParameter
{
    OnGround = 0,
    GroundState = 1,
    LandedState = 2,
    Struck = 3,
}
