/*
 * Searches a transform hierarchy by exact name, depth first, testing the start itself before its
 * descendants.
 */
using Engine;

public static class Extensions
{
    public static Transform? Search(this Transform target, string name)
    {
        if (target.Name == name) return target;
        foreach (var child in target.Children)
            if (child.Search(name) is { } found) return found;
        return null;
    }
}
