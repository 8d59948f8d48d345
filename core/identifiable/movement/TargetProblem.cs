using Engine;

namespace QuenbyCore.Utility;

/// <summary>Checks whether an object can be the target of another object's movement.</summary>
internal static class TargetProblem
{
    public static string? Of(Transform? target, Transform? source)
    {
        if (!target.Exists()) return "No transform target selected.";
        // A child of the object would move along with it and could never be reached.
        return source.Exists() && target.IsDescendantOf(source)
            ? $"{target.Name} is equal to/child of {source.Name} and can not be used as the target." : null;
    }
}
