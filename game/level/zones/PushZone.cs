using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Moves the hero as long as he stands inside: wind, a current, what draws him in.</summary>
public abstract class PushZone : PingableStateBehaviour
{
    /// <summary>Tells who comes and goes; its own object's triggers when there is none.</summary>
    public ColliderEvents? colliderEvents;

    /// <summary>Follows the switch, to 1 when on and to 0 when off.</summary>
    public TInterpolator? interpolator;

    /// <summary>Above 1 the full strength reaches further out.</summary>
    public float power;

    public GravityMode gravityMode = GravityMode.Pull;
    public bool active = true;

    private bool triggered;

    /// <summary>Since a load nobody has asked the physics who is inside.</summary>
    private bool isLoaded;

    public enum GravityMode
    {
        Pull = 1,
        Push = 2,
    }

    public abstract float PlayerSqrDistance { get; }

    /// <summary>The hero is inside. Without him the zone rests.</summary>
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

    /// <summary>The push of one physics step.</summary>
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
        // He may go on from elsewhere: then he never leaves, and nobody would tell.
        isLoaded = Enabled = true;
        if (interpolator.Exists()) interpolator.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(Active, Triggered);
        if (interpolator.Exists()) interpolator.GetState(writer);
    }
}
