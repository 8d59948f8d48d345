namespace QuenbyCore.Assets;

public readonly record struct AssetInitializationResult(IAssetInitializer? initializer, string? message, AssetResultCode status)
{
    public AssetInitializationResult(IAssetInitializer? initializer, AssetResultCode status) : this(initializer, "", status)
    {
    }
}
