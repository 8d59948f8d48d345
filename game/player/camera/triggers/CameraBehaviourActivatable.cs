using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Asks the camera for a view as long as it is on.</summary>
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
        // After a load the camera may have found this view among its own saved ones. Queued twice, one would never leave.
        else if (!controller.IsQueued(cameraTarget)) controller.AddCameraTarget(this, cameraTarget, priority);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        HandleAppearanceChanged(this, isAppearingEnabled);
    }
}
