/// <summary>The parameters of the toad's animator, by their names.</summary>
public enum CreepAnimatorParameter
{
    OnGround = 0,
    GroundState = 1,
    LandedState = 2,
    Struck = 3,
}
