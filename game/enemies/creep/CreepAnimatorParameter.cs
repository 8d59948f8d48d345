/// <summary>Parameters of the toad's animator. The names must be the same as in the animator.</summary>
public enum CreepAnimatorParameter
{
    OnGround = 0,
    GroundState = 1,
    LandedState = 2,
    Struck = 3,
}
