using QuenbyCore.Versioning;

/// <summary>Hides the photo booth on demonstration devices, and in builds for a store that doesn't allow it.</summary>
public sealed class PhotoBoothEnabler : TouchControlEnabler
{
    protected override bool IsActive =>
        !Version.Metadata.ContainsKey(MobileManager.RETAIL_DEMO_METADATA_KEY) && !Version.Metadata.ContainsKey(MobileManager.OSTRELLE_KEY);
}
