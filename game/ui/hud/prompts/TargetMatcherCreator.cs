using Engine;

/// <summary>Makes the sign that follows this thing.</summary>
public sealed class TargetMatcherCreator : Component
{
    public TargetMatcher? TargetMatcher => null;

    public void Free()
    {
    }
}
