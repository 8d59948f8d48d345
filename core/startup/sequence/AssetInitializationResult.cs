namespace QuenbyCore.Assets;

/// <summary>The result of a start-up step.</summary>
public readonly record struct AssetInitializationResult(IAssetInitializer? initializer, string? message, AssetResultCode status)
{
    public AssetInitializationResult(IAssetInitializer? initializer, AssetResultCode status) : this(initializer, "", status)
    {
    }
}
