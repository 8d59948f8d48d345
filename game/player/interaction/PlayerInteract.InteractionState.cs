public sealed partial class PlayerInteract
{
    public enum InteractionState
    {
        Idle = 0,
        WalkingToObject = 1,
        RotatingToObject = 2,

        /// <summary>His hands move, and have not reached it yet.</summary>
        PreInteract = 3,

        PostUse = 4,
    }
}
