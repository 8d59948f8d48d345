using Engine;

namespace QuenbyCore.Utility;

/// <summary>What can be wrong with an object as the target of another one's movement.</summary>
internal static class TargetProblem
{
    public static string? Of(Transform? target, Transform? source)
    {
        if (!target.Exists()) return "No transform target selected.";
        // It would run after itself.
        return source.Exists() && target.IsDescendantOf(source)
            ? $"{target.Name} is equal to/child of {source.Name} and can not be used as the target." : null;
    }
}
