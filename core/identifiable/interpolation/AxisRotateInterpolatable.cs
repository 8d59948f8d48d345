using System.Text;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Rotates an object about an axis, relative to its current rotation.</summary>
public sealed class AxisRotateInterpolatable : InterpolateableStateBehaviour
{
    public ControlledTransform? controlledTransform;
    public Axis axis = Axis.LocalYAxis;
    public RotationDirection direction = RotationDirection.Clockwise;

    /// <summary>Rotation in degrees between progress 0 and 1.</summary>
    public float degrees = 360f;

    private float t;

    public float T
    {
        get => t;
        set => ChangeT(value);
    }

    public void ChangeT(float newT)
    {
        controlledTransform!.RotateAroundAxis(axis, (degrees * newT - degrees * t) * (int)direction);
        t = newT;
    }

    public override void SetState(IReader reader)
    {
        var saved = ReadT(reader);
        // If the object saves its own rotation, only the progress is restored here. Otherwise, the rotation is restored as well.
        if (IsSaved(controlledTransform)) t = saved;
        else ChangeT(saved);
    }

    public override void GetState(IWriter writer) => WriteT(writer, t);

    public override StringBuilder? ErrorCheck(StringBuilder? builder) =>
        builder.AddToBuilder(controlledTransform).AddToBuilderEnum(axis).AddToBuilderEnum(direction)
            .AddToBuilderPositive(degrees, "Degrees");

    protected override IInterpolateeCollection GetInterpolatees() =>
        new InterpolateeDictionary {
        {
            0, new DelegateInterpolatee("Rotate", controlledTransform.RequiresPhysicsStep(), () => t, ChangeT)
        } };

    protected override void OnReset() => controlledTransform = Get<ControlledTransform>();

    protected override void OnEdited()
    {
        axis = EnumUtility.GetNearestValid(axis);
        direction = EnumUtility.GetNearestValid(direction);
        degrees = MathUtility.ClampPositiveOrZero(degrees);
    }
}
