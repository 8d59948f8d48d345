using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Base class of zones that move the hero while he is inside, for example by wind or a current.</summary>
public abstract class PushZone : PingableStateBehaviour
{
    /// <summary>Reports when the hero enters or leaves the zone. Defaults to the component on this object.</summary>
    public ColliderEvents? colliderEvents;

    /// <summary>Moves to 1 when the zone is switched on and to 0 when it is switched off.</summary>
    public TInterpolator? interpolator;

    /// <summary>
    /// Factor for the strength of the zone, which decreases with the distance from its source. Values above 1 enlarge the area with full
    /// strength.
    /// </summary>
    public float power;

    public GravityMode gravityMode = GravityMode.Pull;
    public bool active = true;

    private bool triggered;

    /// <summary>Whether the zone has been loaded and must still check if the hero is inside.</summary>
    private bool isLoaded;

    public enum GravityMode
    {
        Pull = 1,
        Push = 2,
    }

    public abstract float PlayerSqrDistance { get; }

    /// <summary>Whether the hero is inside. Without him, the component is disabled.</summary>
    public virtual bool Triggered
    {
        get => triggered;
        set => Enabled = triggered = value;
    }

    public virtual bool Active
    {
        get => active;
        set
        {
            active = value;
            if (interpolator.Exists()) interpolator.SetTarget(value ? 1f : 0f);
        }
    }

    protected float Sign => gravityMode == GravityMode.Pull ? -1f : 1f;

    /// <summary>Moves the hero by one physics step.</summary>
    public abstract void DoGravity();

    protected override void OnStart()
    {
        base.OnStart();
        Triggered = triggered;
        if (!colliderEvents.Exists()) colliderEvents = Get<ColliderEvents>() ?? Object.Add<ColliderEvents>();
        colliderEvents.TriggerEnter += HandleEnter;
        colliderEvents.TriggerExit += HandleExit;
    }

    protected override void OnPhysicsStep()
    {
        if (isLoaded)
        {
            isLoaded = false;
            Triggered = PlayerManager.IsInside(colliderEvents!);
        }

        if (Active && Triggered) DoGravity();
    }

    protected void StoreTriggered(bool value) => triggered = value;

    protected static void Push(Vector3 way) => PlayerManager.Movement?.CompoundMoveByDelta(way);

    private void HandleEnter(ColliderEvents source, Collider other)
    {
        if (PlayerManager.IsPlayer(other)) Triggered = true;
    }

    private void HandleExit(ColliderEvents source, Collider other)
    {
        if (PlayerManager.IsPlayer(other)) Triggered = false;
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset) Object.SetActive(false);
        else Active = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !Active;
    }

    public override void SetState(IReader reader)
    {
        (Active, Triggered) = reader.ReadFlags();
        // Enables the component, so that it checks whether the hero is still inside. If loading a save has moved him out of the zone, no
        // event reports this.
        isLoaded = Enabled = true;
        if (interpolator.Exists()) interpolator.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(Active, Triggered);
        if (interpolator.Exists()) interpolator.GetState(writer);
    }
}
