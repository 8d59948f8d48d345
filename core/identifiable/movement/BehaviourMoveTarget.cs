using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A target as components hold it.</summary>
[Serializable]
public sealed class BehaviourMoveTarget : MoveTarget
{
    public Vector3 positionVector;

    public override Vector3 PositionVector
    {
        get => positionVector;
        set => positionVector = value;
    }
}
