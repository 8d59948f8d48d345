using System;

namespace QuenbyCore.Identifiable;

public partial class ControlledTransform
{
    /// <summary>The parts of an animator's own movement that move the object.</summary>
    [Flags]
    public enum AnimatorTransformType
    {
        None = 0,
        Position = 1,
        Rotation = 2,
        PositionAndRotation = 3,
    }
}
