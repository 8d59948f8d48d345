using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Moves an object between two positions.</summary>
public sealed class MoveInterpolatable : InterpolateableStateBehaviour
{
    public ControlledTransform? controlledTransform;
    public BehaviourMoveTarget origin = new();
    public BehaviourMoveTarget destination = new();

    private Vector3 originPosition;
    private Vector3 destinationPosition;
    private float t;

    public float T
    {
        get => t;
        set => SetT(value);
    }

    public Vector3 OriginPosition => Resolve(origin, originPosition);
    public Vector3 DestinationPosition => Resolve(destination, destinationPosition);

    /// <summary>Whether the origin or destination follows another object.</summary>
    public bool IsEndPointDynamic =>
        origin.type == MoveTarget.MoveTargetType.Transform || destination.type == MoveTarget.MoveTargetType.Transform;

    /// <summary>Moves the object: 0 is the origin, 1 the destination. Values outside this range extrapolate.</summary>
    public void SetT(float newT)
    {
        var from = OriginPosition;
        controlledTransform!.Position = from + (DestinationPosition - from) * newT;
        t = newT;
    }

    public void EnsureControlledTransform()
    {
        if (!controlledTransform.Exists()) controlledTransform = GetInChildren<ControlledTransform>();
    }

    public override void SetState(IReader reader)
    {
        var saved = ReadT(reader);
        // If the object saves its own position, it also restores this position itself. Only the progress of the movement is set here.
        if (IsSaved(controlledTransform)) t = saved;
        else SetT(saved);
    }

    public override void GetState(IWriter writer) => WriteT(writer, t);

    public override StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        builder = builder.AddToBuilder(controlledTransform);
        builder = origin.ErrorCheck(builder, controlledTransform.GetTransform());
        return destination.ErrorCheck(builder, controlledTransform.GetTransform());
    }

    protected override IInterpolateeCollection GetInterpolatees() =>
        new InterpolateeDictionary { { 0, new DelegateInterpolatee("Move", () => t, SetT) } };

    protected override void OnReset() => controlledTransform = Get<ControlledTransform>();

    protected override void OnCreated()
    {
        if (controlledTransform.GetTransform() is not { } moved)
        {
            EngineLog.Error("Missing Controlled Transform", this);
            return;
        }

        originPosition = origin.GetDestination(moved);
        destinationPosition = destination.GetDestination(moved);
    }

    // A position relative to the object itself is fixed at creation; otherwise it would move along with the object.
    private Vector3 Resolve(MoveTarget target, Vector3 atCreation) =>
        target.type == MoveTarget.MoveTargetType.LocalPosition ? atCreation : target.GetDestination(controlledTransform.GetTransform());
}
