using System.Collections.Generic;
using Engine;

/// <summary>
/// Changes the size of a touch control rhythmically: when it is pressed, when it can be used, and while it is new to the player.
/// </summary>
public sealed class TouchControlAnimator : Component
{
    public List<TouchControlAnimation> animationList = [];

    private TouchControlAnimation? currentAnimation;
    private Vector3 initialScale = Vector3.One;
    private bool looping;
    private float cycleStart;
    private float end;

    /// <summary>Plays an animation once, or repeats it until it is stopped.</summary>
    public void StartAnimating(TouchControlAnimationType type, bool loop)
    {
        if (Choose(type) is { } animation) Begin(animation, loop, animation.Duration);
    }

    public void StartAnimating(TouchControlAnimationType type, float duration)
    {
        if (Choose(type) is { } animation) Begin(animation, loop: false, duration);
    }

    public void Stop()
    {
        if (currentAnimation is null) return;
        currentAnimation = null;
        Transform.LocalScale = initialScale;
    }

    protected override void OnDisabled() => Stop();

    protected override void OnFrame()
    {
        if (currentAnimation is not { } animation) return;
        var now = Time.SinceStart;
        if (now >= end && !looping)
        {
            Stop();
            return;
        }

        if (now - cycleStart >= animation.Duration) cycleStart = now;
        Transform.LocalScale = initialScale * animation.sizeCurve.Evaluate(animation.Duration > 0f
            ? (now - cycleStart) / animation.Duration : 1f);
    }

    /// <summary>Returns the animation of the given type, or null while a more important one is running.</summary>
    private TouchControlAnimation? Choose(TouchControlAnimationType type)
    {
        foreach (var animation in animationList)
            if (animation.Type == type) return currentAnimation is { } current && current.Priority > animation.Priority ? null : animation;
        return null;
    }

    private void Begin(TouchControlAnimation animation, bool loop, float duration)
    {
        if (currentAnimation is null) initialScale = Transform.LocalScale;
        (currentAnimation, looping, cycleStart, end) = (animation, loop, Time.SinceStart, Time.SinceStart + duration);
    }
}
