public sealed partial class PlayerInteract
{
    public enum InteractionState
    {
        Idle = 0,
        WalkingToObject = 1,
        RotatingToObject = 2,

        /// <summary>The hero's hands are moving but haven't reached the object yet.</summary>
        PreInteract = 3,

        PostUse = 4,
    }
}
