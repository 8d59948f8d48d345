using Engine;

/// <summary>How the paused game looks: the lamps go down, and the camera moves the hero aside.</summary>
public sealed class PauseEffect : Component
{
    /// <summary>1 while the game is paused.</summary>
    public TInterpolator? imageEffectInterpolator;

    public CameraBehaviour? cameraTarget;
    public int cameraTargetPriority = -1;
    public bool moveCamera;

    /// <summary>Otherwise it only hears of its menu, and other pauses look as they like.</summary>
    public bool subscribeToPauseEvent = true;

    public void HandlePauseChanged(bool paused)
    {
        if (moveCamera && cameraTarget is not null && CameraManager.CameraController is { } controller)
        {
            controller.RemoveCameraTarget(cameraTarget);
            if (paused) controller.AddCameraTarget(this, cameraTarget, cameraTargetPriority);
        }

        imageEffectInterpolator.OrNull()?.SetTarget(paused ? 1f : 0f);
    }

    protected override void OnStart()
    {
        if (subscribeToPauseEvent) TimeManager.PauseStateChanged += HandlePauseChanged;
    }
}
