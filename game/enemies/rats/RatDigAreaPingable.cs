using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>An area in which rats surface while it is active.</summary>
public sealed class RatDigAreaPingable : PingableStateBehaviour
{
    /// <summary>
    /// Radius of the area. Rats surface on a circle around the hero, but only if this circle intersects the edge of the area. In the centre
    /// of a large area it doesn't, so they can't surface there.
    /// </summary>
    public float digRadius;

    private readonly List<Rat> rats = [];
    private bool triggered;

    // True after a save has been loaded. The next time "Triggered" is set, the rats are then notified even if its value stays the same.
    private bool reset;

    public Vector3 DigCenter => Transform.Position;

    public bool Triggered
    {
        get => triggered;
        set
        {
            if (value == triggered && !reset) return;
            reset = false;
            triggered = value;
            UpdateRats();
        }
    }

    public void AddRat(Rat rat) => rats.Add(rat);

    protected override void OnStart()
    {
        base.OnStart();
        SaveManager.OnPostLoad += UpdateRats;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SaveManager.OnPostLoad -= UpdateRats;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => Triggered = parameter.boolParameter;

    private void UpdateRats()
    {
        foreach (var rat in rats)
            if (rat.Exists()) rat.UpdateTriggered();
    }

    public override void SetState(IReader reader)
    {
        reset = true;
        triggered = reader.ReadBoolean();
    }

    public override void GetState(IWriter writer) => writer.Write(triggered);
}
