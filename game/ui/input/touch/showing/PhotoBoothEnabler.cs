using QuenbyCore.Versioning;

/// <summary>Not at a fair, and not where a shop forbids it.</summary>
public sealed class PhotoBoothEnabler : TouchControlEnabler
{
    protected override bool IsActive =>
        !Version.Metadata.ContainsKey(MobileManager.RETAIL_DEMO_METADATA_KEY) && !Version.Metadata.ContainsKey(MobileManager.OSTRELLE_KEY);
}
