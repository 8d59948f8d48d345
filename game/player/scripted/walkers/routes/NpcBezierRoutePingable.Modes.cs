public partial class NpcBezierRoutePingable
{
    public enum RotationMode
    {
        YAxisOnly = 0,

        /// <summary>The character also tilts up and down with the line.</summary>
        FreeRotation = 1,
    }

    public enum GroundedMode
    {
        Grounded = 0,
        Ungrounded = 1,
    }

    /// <summary>States of the route. Saves store the numeric values; above <see cref="Stopped"/> the character is moving.</summary>
    public enum RouteState
    {
        None = 0,
        Stopped = 1,
        MovingForward = 2,
        MovingBackwards = 3,

        /// <summary>The character continues straight ahead, past the end of the line.</summary>
        Overshooting = 4,
    }
}
