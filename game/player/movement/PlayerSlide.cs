using System;
using Engine;

/// <summary>Slides the hero along a path that the caller defines.</summary>
public sealed class PlayerSlide : Component
{
    /// <summary>Turning speed in degrees per second.</summary>
    public float rotationSpeed = 1000f;

    private Func<float, Vector3>? positionEvaluator;
    private Action? callback;
    private float moveSpeed;
    private float t;

    /// <summary>Progress of the slide, 0 to 1.</summary>
    public float Progress => PlayerManager.InState(PlayerState.Sliding) ? t : 0f;

    /// <param name="positionEvaluator">Returns the hero's position for a progress from 0 to 1.</param>
    /// <param name="speed">The progress per second.</param>
    /// <param name="callback">Called once, at the end.</param>
    /// <param name="from">The initial progress, 0 to 1.</param>
    public void Slide(Func<float, Vector3> positionEvaluator, float speed, Action? callback, float from = 0f)
    {
        if (!PlayerManager.CanSlide)
        {
            this.Warning("Player cannot slide in current state.");
            return;
        }

        PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.Slide, true);
        (this.positionEvaluator, this.callback, moveSpeed, t) = (positionEvaluator, callback, speed, from);
        PlayerManager.AddState(PlayerState.Sliding);
    }

    protected override void OnStart() => PlayerManager.SubscribeStateHandler(OnSlidingChanged, PlayerState.Sliding);

    protected override void OnPhysicsStep()
    {
        if (positionEvaluator is null || !PlayerManager.InState(PlayerState.Sliding)) return;
        t = MathF.Min(t + moveSpeed * Time.Delta, 1f);
        var way = positionEvaluator(t) - PlayerManager.Position;
        PlayerManager.Position += way;
        way.y = 0f;
        if (way.SqrLength > 1e-10f)
            PlayerManager.Rotation = Quaternion.RotateTowards(PlayerManager.Rotation, Quaternion.LookRotation(way),
                rotationSpeed * Time.Delta);
        if (t < 1f) return;

        var whenDone = callback;
        PlayerManager.RemoveState(PlayerState.Sliding);
        whenDone?.Invoke();
    }

    /// <summary>Ends the sliding animation, however the slide has ended, and removes the callback.</summary>
    private void OnSlidingChanged(PlayerState state, PlayerState previous)
    {
        if (state.IsAny(PlayerState.Sliding)) return;
        PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.Slide, false);
        (positionEvaluator, callback) = (null, null);
    }
}
