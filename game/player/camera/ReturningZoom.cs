using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Progress of a zoom (0 to 1), with separate curves for zooming and returning. If the direction changes halfway, the progress continues
/// without a jump.
/// </summary>
internal sealed class ReturningZoom
{
    private float t;
    private float targetT;
    private float share;

    /// <summary>
    /// Time progress of the zoom, from 0 to 1, when it last changed its direction. <see cref="fromShare"/> is the value of the zoom at that
    /// moment.
    /// </summary>
    private float fromT;
    private float fromShare;

    public bool IsReturning => targetT == 0f && t != 0f;

    /// <param name="target">1 to start the zoom, 0 to return.</param>
    public void GoTo(float target)
    {
        if (target == targetT) return;
        (targetT, fromT, fromShare) = (target, t, share);
    }

    /// <summary>Advances by the given time in seconds and returns the progress.</summary>
    public float Advance(float time, ExtendedCurve forward, float durationForward, ExtendedCurve back, float durationBack)
    {
        if (t == targetT) return share = targetT;
        var isComing = targetT == 1f;
        t = MathUtility.MoveTowards(t, targetT, time / (isComing ? durationForward : durationBack));
        share = isComing ? 1f - Rest(1f - fromShare, 1f - forward.Get(t), 1f - forward.Get(fromT))
            : Rest(fromShare, back.Get(t), back.Get(fromT));
        return share;
    }

    /// <summary>
    /// Returns the remaining part of the zoom. It equals <paramref name="way"/> at the last change of direction, and decreases to 0 at the
    /// end of the curve.
    /// </summary>
    private static float Rest(float way, float left, float leftAtTurn) => leftAtTurn == 0f ? left : way * left / leftAtTurn;
}
