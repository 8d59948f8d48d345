using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Starts or stops a camera shake when pinged.</summary>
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

    /// <summary>Restarts a camera shake that was running when the game was saved.</summary>
    public override void SetState(IReader reader) => SetActive(reader.ReadBoolean());

    /// <summary>A camera shake that has ended must not restart each time the save is loaded.</summary>
    public override void GetState(IWriter writer) =>
        writer.Write(active && CameraManager.Exists && CameraManager.CameraController?.IsShakenBy(this) == true);
}
