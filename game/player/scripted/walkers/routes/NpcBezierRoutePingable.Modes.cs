public partial class NpcBezierRoutePingable
{
    public enum RotationMode
    {
        YAxisOnly = 0,

        /// <summary>He leans with the line.</summary>
        FreeRotation = 1,
    }

    public enum GroundedMode
    {
        Grounded = 0,
        Ungrounded = 1,
    }

    /// <summary>Saves hold the numbers; above <see cref="Stopped"/> he is on his way.</summary>
    public enum RouteState
    {
        None = 0,
        Stopped = 1,
        MovingForward = 2,
        MovingBackwards = 3,

        /// <summary>Past the end, straight ahead.</summary>
        Overshooting = 4,
    }
}
