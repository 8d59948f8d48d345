using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Requests a camera view when pinged, and withdraws it with the next ping.</summary>
public sealed class CameraBehaviourPingable : PingableStateBehaviour
{
    public CameraBehaviour cameraTarget = new();
    public float priority;

    private bool active;

    public override IEnumerable<IActivationNode> Receivers => cameraTarget.Recievers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        foreach (var target in cameraTarget.Target.TargetTransforms)
            if (!target.Exists()) this.Error("A camera target for {0} is null! Fix it!", Name);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        SetActive(parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !active);

    /// <summary>
    /// Requests the camera view or withdraws the request. If the view was already requested, it moves behind other views of the same
    /// priority.
    /// </summary>
    public void SetActive(bool active)
    {
        if (!CameraManager.Exists || CameraManager.CameraController is not { } controller) return;
        controller.RemoveCameraTarget(cameraTarget);
        if (active) controller.AddCameraTarget(this, cameraTarget, priority);
        this.active = active;
    }

    public override void Propagate() => cameraTarget.onTargetReachedOrLostFocus.Propagate(this, active, 0f);

    /// <summary>Doesn't request the view again, because the camera itself saves the requested views.</summary>
    public override void SetState(IReader reader) => active = reader.ReadBoolean();

    public override void GetState(IWriter writer) => writer.Write(active);
}
