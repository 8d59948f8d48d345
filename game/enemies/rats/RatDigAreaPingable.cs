using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Ground below which rats live. They come up while it is switched on.</summary>
public sealed class RatDigAreaPingable : PingableStateBehaviour
{
    /// <summary>At most the rats' least distance from the hero, or they find no place while he stands in its middle.</summary>
    public float digRadius;

    private readonly List<Rat> rats = [];
    private bool triggered;

    // What has been loaded is passed on, too.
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
