namespace QuenbyCore.Assets;

/// <summary>What a step of the start-up reports.</summary>
public readonly record struct AssetInitializationResult(IAssetInitializer? initializer, string? message, AssetResultCode status)
{
    public AssetInitializationResult(IAssetInitializer? initializer, AssetResultCode status) : this(initializer, "", status)
    {
    }
}
