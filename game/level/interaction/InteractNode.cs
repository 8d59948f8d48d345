using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A position from which the hero can use an object. Only active above a floor.</summary>
public sealed class InteractNode : PingableStateBehaviour, IEnableable
{
    private const float Unmoved = 1e-10f;

    /// <summary>The point to which the hero walks before using the object, relative to this node.</summary>
    public Vector3 playerMoveOffset;

    public bool activated = true;

    /// <summary>Seconds between two checks for the floor. Skipped for nodes that haven't moved.</summary>
    public float checkFloorInterval = 1f;

    /// <summary>Whether the node is outside the navmesh on purpose.</summary>
    public bool ignoreNavmeshEditorCheck;

    private readonly int floorMask = 1 << GameLayers.Surface;
    private bool floorBeneath = true;
    private float t;
    private Vector3 lastPosition = Vector3.PositiveInfinity;

    public bool IsActive
    {
        get => activated && floorBeneath;
        set => activated = value;
    }

    public Vector3 MoveDestination
    {
        get => Transform.Position + playerMoveOffset;
        set => playerMoveOffset = value - Transform.Position;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.Layer = Layers.Default;
        // A random start time, so that the nodes of a level don't all check the floor in the same frame.
        t = SharedRandom.Value;
    }

    protected override void OnFrame()
    {
        t += Time.Delta;
        if (t <= checkFloorInterval) return;
        t = 0f;
        CheckFloor();
    }

    private void CheckFloor()
    {
        var destination = MoveDestination;
        if ((destination - lastPosition).SqrLength < Unmoved) return;
        floorBeneath = Physics.RayCast(destination + Vector3.Up, Vector3.Down, out _, layers: floorMask);
        lastPosition = destination;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => activated = parameter.boolParameter;

    public override void SetState(IReader reader) => activated = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(activated);
}
