using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Asks the camera for a view from one ping to the next.</summary>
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

    /// <summary>Asked for once more, the view goes behind others of its priority.</summary>
    public void SetActive(bool active)
    {
        if (!CameraManager.Exists || CameraManager.CameraController is not { } controller) return;
        controller.RemoveCameraTarget(cameraTarget);
        if (active) controller.AddCameraTarget(this, cameraTarget, priority);
        this.active = active;
    }

    public override void Propagate() => cameraTarget.onTargetReachedOrLostFocus.Propagate(this, active, 0f);

    /// <summary>The camera saves its views itself.</summary>
    public override void SetState(IReader reader) => active = reader.ReadBoolean();

    public override void GetState(IWriter writer) => writer.Write(active);
}
