using Engine;

/// <summary>Keeps what the wind-up man carries level, however he leans.</summary>
public sealed class LockTrainManRotation : Component
{
    /// <summary>Once his animation has moved it.</summary>
    protected override void OnAfterFrame() => Transform.EulerAngles = Transform.EulerAngles with { x = 0f };
}
