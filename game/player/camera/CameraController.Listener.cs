using Engine;
using QuenbyCore.Utility;

/// <summary>Places the audio listener at the point that the camera looks at, not at the camera itself.</summary>
public partial class CameraController
{
    /// <summary>Radius of the sphere cast that finds the point the camera looks at.</summary>
    public float audiolistenerRadius = 3.5f;

    public LayerMask audioListenerTargetCollisions;

    /// <summary>Speed of the audio listener along the viewing direction, in units per second.</summary>
    public float audioListenerTargetSpeed = 10f;

    private Transform? audioListenerTarget;
    private float audioListenerDistance;

    private void PlaceListener()
    {
        if (audioListenerTarget.OrNull() is not { } ears) return;
        if (!Physics.SphereCast(Transform.Position, audiolistenerRadius, Transform.Forward, out var hit,
            layers: audioListenerTargetCollisions))
            return;
        audioListenerDistance = MathUtility.MoveTowards(audioListenerDistance, hit.Distance + audiolistenerRadius,
            DeltaTime * audioListenerTargetSpeed);
        ears.LocalPosition = ears.LocalPosition with { z = audioListenerDistance };
    }
}
