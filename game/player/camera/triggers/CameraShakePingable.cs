using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Shakes the picture when it is told to.</summary>
public sealed class CameraShakePingable : PingableStateBehaviour
{
    public CameraShake cameraShake = new();

    private bool active;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => SetActive(parameter.boolParameter);

    public void SetActive(bool active)
    {
        if (!CameraManager.Exists || CameraManager.CameraController is not { } controller) return;
        if (active) controller.SetCameraShake(cameraShake, this);
        else controller.RemoveShake(this);
        this.active = active;
    }

    /// <summary>A shake that was running begins anew.</summary>
    public override void SetState(IReader reader) => SetActive(reader.ReadBoolean());

    /// <summary>One that has died away stays over: nobody wants it back with every load.</summary>
    public override void GetState(IWriter writer) =>
        writer.Write(active && CameraManager.Exists && CameraManager.CameraController?.IsShakenBy(this) == true);
}
