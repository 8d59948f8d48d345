using Engine;
using QuenbyCore.Utility;

/// <summary>
/// A share of a zoom that comes by one curve and goes by another. Turned round halfway it goes on from what one sees, though
/// the other curve has another value there.
/// </summary>
internal sealed class ReturningZoom
{
    private float t;
    private float targetT;
    private float share;

    /// <summary>Where it was turned round last, and how much was seen there.</summary>
    private float fromT;
    private float fromShare;

    /// <summary>On its way back.</summary>
    public bool IsReturning => targetT == 0f && t != 0f;

    /// <param name="target">1 comes, 0 goes.</param>
    public void GoTo(float target)
    {
        if (target == targetT) return;
        (targetT, fromT, fromShare) = (target, t, share);
    }

    /// <summary>Moves on by the time and answers the share that is seen.</summary>
    public float Advance(float time, ExtendedCurve forward, float durationForward, ExtendedCurve back, float durationBack)
    {
        if (t == targetT) return share = targetT;
        var isComing = targetT == 1f;
        t = MathUtility.MoveTowards(t, targetT, time / (isComing ? durationForward : durationBack));
        share = isComing ? 1f - Rest(1f - fromShare, 1f - forward.Get(t), 1f - forward.Get(fromT))
            : Rest(fromShare, back.Get(t), back.Get(fromT));
        return share;
    }

    /// <summary>What is left of the way that there was at the turn, by a curve that says how much is left now and was then.</summary>
    private static float Rest(float way, float left, float leftAtTurn) => leftAtTurn == 0f ? left : way * left / leftAtTurn;
}
