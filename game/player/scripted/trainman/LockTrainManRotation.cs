using Engine;

/// <summary>Keeps the object in the wind-up man's hands horizontal when he leans.</summary>
public sealed class LockTrainManRotation : Component
{
    /// <summary>Runs after the animation has moved the object.</summary>
    protected override void OnAfterFrame() => Transform.EulerAngles = Transform.EulerAngles with { x = 0f };
}
