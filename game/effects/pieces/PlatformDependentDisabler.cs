/*
 * Switches its object off on creation if the platform mask matches.
 */
using Engine;

public sealed class PlatformDependentDisabler : Component
{
    public RuntimePlatformMask disableForPlatforms;

    protected override void OnCreated()
    {
        if (disableForPlatforms.IsMatch) Object.SetActive(false);
    }
}
