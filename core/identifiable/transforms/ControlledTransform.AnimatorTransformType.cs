using System;

namespace QuenbyCore.Identifiable;

public partial class ControlledTransform
{
    /// <summary>The components of an animator's root motion that are applied to the object.</summary>
    [Flags]
    public enum AnimatorTransformType
    {
        None = 0,
        Position = 1,
        Rotation = 2,
        PositionAndRotation = 3,
    }
}
