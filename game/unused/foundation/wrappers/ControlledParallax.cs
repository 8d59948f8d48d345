using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level enable and disable the parallax backdrop and the objects that float on it, and saves their state.</summary>
public sealed class ControlledParallax : ErrorLessStateBehaviour, IEnableable
{
    public Component? backgroundLayers;
    public Component? parallaxObjectController;

    private bool active = true;

    public bool IsActive
    {
        get => active;
        set
        {
            active = value;
            if (backgroundLayers.Exists()) backgroundLayers.Enabled = value;
            if (parallaxObjectController.Exists()) parallaxObjectController.Enabled = value;
        }
    }

    public override void SetState(IReader reader) => IsActive = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(active);

    protected override void OnStart()
    {
        base.OnStart();
        active = backgroundLayers is { IsDestroyed: false, Enabled: true }
            && parallaxObjectController is { IsDestroyed: false, Enabled: true };
    }
}
