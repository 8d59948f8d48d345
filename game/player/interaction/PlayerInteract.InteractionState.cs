public sealed partial class PlayerInteract
{
    public enum InteractionState
    {
        Idle = 0,
        WalkingToObject = 1,
        RotatingToObject = 2,
        PreInteract = 3,
        PostUse = 4,
    }
}
