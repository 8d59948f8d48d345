using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A movement target that can be serialized as a field of a component.</summary>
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
