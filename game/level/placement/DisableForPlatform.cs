using Engine;

/// <summary>Takes its object away on some systems.</summary>
public sealed class DisableForPlatform : Component
{
    public RuntimePlatformMask disableForPlatform;

    protected override void OnCreated()
    {
        if (disableForPlatform.IsMatch) Object.SetActive(false);
    }
}
