using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Requests a camera view while it is activated.</summary>
public sealed class CameraBehaviourActivatable : ActivatableStateBehaviour
{
    public CameraBehaviour cameraTarget = new();
    public float priority;

    public override IEnumerable<IActivationNode> Receivers => cameraTarget.Recievers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        if (!CameraManager.Exists || CameraManager.CameraController is not { } controller) return;
        if (!enabled) controller.RemoveCameraTarget(cameraTarget);
        // The camera may already have queued this view while loading a save. A second entry in the queue would never be removed.
        else if (!controller.IsQueued(cameraTarget)) controller.AddCameraTarget(this, cameraTarget, priority);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        HandleAppearanceChanged(this, isAppearingEnabled);
    }
}
