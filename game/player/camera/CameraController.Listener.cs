using Engine;
using QuenbyCore.Utility;

/// <summary>The ears are not up with the camera, but where it looks.</summary>
public partial class CameraController
{
    /// <summary>How wide the look is that finds the level.</summary>
    public float audiolistenerRadius = 3.5f;

    public LayerMask audioListenerTargetCollisions;

    /// <summary>Units per second along the view.</summary>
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
