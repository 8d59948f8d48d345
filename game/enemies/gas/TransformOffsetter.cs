using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Moves an object by an offset, and back again.</summary>
public sealed class TransformOffsetter : Component
{
    /// <summary>Defaults to this component's object.</summary>
    public Transform? target;
    public float moveDuration = 1f;
    public Interpolation moveInterpolation;
    public Vector3 offset;
    public Space space;
    public AnimatorUpdateMode updateMode;

    private float t;
    private float targetT;
    private Vector3 origin;

    private Vector3 Position
    {
        get => space == Space.Self ? target!.LocalPosition : target!.Position;
        set
        {
            if (space == Space.Self) target!.LocalPosition = value;
            else target!.Position = value;
        }
    }

    private float DeltaTime => updateMode switch
    {
        AnimatorUpdateMode.Unscaled => Time.UnscaledDelta,
        AnimatorUpdateMode.Physics => Time.PhysicsStep,
        _ => Time.Delta,
    };

    /// <param name="active">True to move the object away, false to move it back.</param>
    /// <param name="force">Whether to skip the animation.</param>
    public void SetActivated(bool active, bool force = false)
    {
        var wanted = active ? 1f : 0f;
        if (force)
        {
            t = targetT = wanted;
            Place();
            Enabled = false;
        }
        else if (wanted != targetT)
        {
            targetT = wanted;
            Enabled = true;
        }
    }

    protected override void OnCreated()
    {
        if (!target.Exists()) target = Transform;
        origin = Position;
    }

    protected override void OnFrame()
    {
        if (updateMode != AnimatorUpdateMode.Physics) Advance();
    }

    protected override void OnPhysicsStep()
    {
        if (updateMode == AnimatorUpdateMode.Physics) Advance();
    }

    private void Advance()
    {
        t = MathUtility.MoveTowards(t, targetT, DeltaTime / MathF.Max(moveDuration, 1e-4f));
        Place();
        if (t == targetT) Enabled = false;
    }

    private void Place() => Position = origin + offset * Math.Clamp(Interpolate.Get(t, moveInterpolation), 0f, 1f);
}
