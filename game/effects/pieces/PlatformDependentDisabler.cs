using Engine;

/// <summary>Is not there on some devices.</summary>
public sealed class PlatformDependentDisabler : Component
{
    public RuntimePlatformMask disableForPlatforms;

    protected override void OnCreated()
    {
        if (disableForPlatforms.IsMatch) Object.SetActive(false);
    }
}
