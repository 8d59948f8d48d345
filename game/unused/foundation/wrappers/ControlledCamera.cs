using Engine;

/// <summary>Lets the level enable and disable a camera.</summary>
public sealed class ControlledCamera : Component, IEnableable
{
    public Camera camera = null!;

    public bool IsActive
    {
        get => camera.Enabled;
        set => camera.Enabled = value;
    }

    protected override void OnReset() => camera = Get<Camera>()!;
}
