using Engine;

/// <summary>Creates an interface element that follows this object.</summary>
public sealed class TargetMatcherCreator : Component
{
    public TargetMatcher? targetMatcherTemplate;

    private TargetMatcher? targetMatcher;
    private bool initialized;

    /// <summary>Taken from the pool on first access, and again after <see cref="Free"/>.</summary>
    public TargetMatcher? TargetMatcher
    {
        get
        {
            EnsureInitialized();
            return targetMatcher.OrNull();
        }
    }

    public void EnsureInitialized()
    {
        if (initialized) return;
        initialized = true;
        targetMatcher = PoolManager.Allocate(targetMatcherTemplate);
        if (targetMatcher.Exists()) targetMatcher.Target = Object;
    }

    public void Free()
    {
        if (!initialized) return;
        initialized = false;
        if (targetMatcher.Exists()) PoolManager.Free(targetMatcher);
        targetMatcher = null;
    }

    protected override void OnStart()
    {
        EnsureInitialized();
        PoolManager.PreAllocate(targetMatcherTemplate, 1);
    }
}
