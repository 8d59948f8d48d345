using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Identifiable;

/// <summary>A saved component with interpolated properties.</summary>
public abstract class InterpolateableStateBehaviour : StateBehaviour
{
    private IInterpolateeCollection? interpolatees;

    public IInterpolateeCollection Interpolatees => interpolatees ??= GetInterpolatees();

    protected abstract IInterpolateeCollection GetInterpolatees();

    /// <summary>Returns whether the transform component saves its own state in the active level's save.</summary>
    protected static bool IsSaved(ControlledTransform? transform) =>
        transform.Exists() && transform.StateBehaviourType == IIdentifiableStateType.Normal
        && ReferenceEquals(IdentifiableManager.Get<ControlledTransform>(transform.Identifier), transform);

    /// <summary>Writes a progress value. The values 0 and 1 are stored as flags only.</summary>
    protected static void WriteT(IWriter writer, float t)
    {
        var isEnd = t is 0f or 1f;
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(isEnd);
            flags.Write(t > 0f);
        }

        if (!isEnd) writer.Write(t);
    }

    protected static float ReadT(IReader reader)
    {
        var flags = new BooleanReader(reader);
        var isEnd = flags.Read();
        var isPositive = flags.Read();
        if (!isEnd) return reader.ReadSingle();
        return isPositive ? 1f : 0f;
    }
}
