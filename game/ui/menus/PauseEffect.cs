using Engine;

/// <summary>Darkens the image while the game is paused, and moves the camera so that the hero is at the side.</summary>
public sealed class PauseEffect : Component
{
    /// <summary>Applies the effect: moves to 1 when the game is paused, and back to 0 afterwards.</summary>
    public TInterpolator? imageEffectInterpolator;

    public CameraBehaviour? cameraTarget;
    public int cameraTargetPriority = -1;
    public bool moveCamera;

    /// <summary>Whether the effect reacts to all pauses. Otherwise only the menu triggers it.</summary>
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
