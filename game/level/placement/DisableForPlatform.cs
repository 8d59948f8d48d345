using Engine;

public sealed class DisableForPlatform : Component
{
    public RuntimePlatformMask disableForPlatform;

    protected override void OnCreated()
    {
        if (disableForPlatform.IsMatch) Object.SetActive(false);
    }
}
