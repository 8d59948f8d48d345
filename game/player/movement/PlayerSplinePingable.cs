using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Makes the hero slide along a curve when pinged.</summary>
public sealed class PlayerSplinePingable : PlayerReportingPingable
{
    /// <summary>The point of the curve at which the slide starts, 0 to 1; it ends at <see cref="exitPoint"/>.</summary>
    public float entryPoint;

    public float exitPoint = 1f;
    public Interpolation interpolation = Interpolation.Linear;
    public BezierLine? bezierLine;

    /// <summary>Duration of the slide in seconds.</summary>
    public float duration = 2f;

    /// <summary>Height of the hero above the curve.</summary>
    public Curve yOffsetCurve = Curve.Constant(0f);

    public BehaviourTriggerCollection onCompleted = new("On Completed");

    public override bool CanBegin => PlayerManager.CanSlide;
    protected override BehaviourTriggerCollection Reports => onCompleted;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!bezierLine.Exists()) this.Error("Bezier line needs to be set on {0}", Name);
    }

    public override void Begin(float from)
    {
        if (!bezierLine.Exists()) return;
        PlayerManager.Slide?.Slide(PositionAt, 1f / duration, Report, from);
        if (from <= 0f) return;
        // Continues at the saved progress if the game was saved during the slide.
        PlayerManager.Position = PositionAt(from);
        CameraManager.CameraController?.Warp();
    }

    private Vector3 PositionAt(float t)
    {
        var along = entryPoint + (exitPoint - entryPoint) * Math.Clamp(Interpolate.Get(t, interpolation), 0f, 1f);
        return bezierLine!.GetPosition(along).AddY(yOffsetCurve.Evaluate(along));
    }
}
