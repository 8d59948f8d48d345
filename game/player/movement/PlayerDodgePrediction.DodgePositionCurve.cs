/*
 * Holds one curve per axis and samples all three at the same time to get a local offset. An axis
 * without a curve stays at 0, so a flat dodge needs no Y curve. Times aren't clamped to the
 * duration here; callers compare them with it themselves.
 */
using System;
using Engine;

public sealed partial class PlayerDodgePrediction
{
    /// <summary>The path of a dodge over time in seconds, relative to the hero's position and rotation.</summary>
    [Serializable]
    public sealed class DodgePositionCurve
    {
        public float duration;
        public Curve? positionCurveX;
        public Curve? positionCurveY;
        public Curve? positionCurveZ;

        public DodgePositionCurve()
        {
        }

        public DodgePositionCurve(float duration, Curve? positionCurveX, Curve? positionCurveY, Curve? positionCurveZ) =>
            (this.duration, this.positionCurveX, this.positionCurveY, this.positionCurveZ) =
                (duration, positionCurveX, positionCurveY, positionCurveZ);

        public Vector3 GetPosition(float time) =>
            new(positionCurveX?.Evaluate(time) ?? 0f, positionCurveY?.Evaluate(time) ?? 0f, positionCurveZ?.Evaluate(time) ?? 0f);
    }
}
