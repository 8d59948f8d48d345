using System;

namespace Engine;

/// <summary>An asset in an open bundle, whose object is created on first access.</summary>
internal abstract class StoredAsset(string path, Type type)
{
    private EngineObject? asset;
    private bool isBeingMade;

    /// <summary>
    /// The full lower-case path. It contains a # if the asset can't be loaded by name, because only other assets of the bundle use it.
    /// </summary>
    public string Path { get; } = path.ToLowerInvariant();

    /// <summary>The asset's type, known before the object is created.</summary>
    public Type Type { get; } = type;

    public bool IsInner => Path.Contains('#', StringComparison.Ordinal);

    /// <summary>Returns the asset, or null if it couldn't be created. The error has then been logged.</summary>
    public EngineObject? Get()
    {
        if (asset is not null || isBeingMade) return asset.OrNull();
        isBeingMade = true;
        try
        {
            Make();
        }
        catch (Exception error)
        {
            EngineLog.Error($"The asset {Path} can't be created: {error}");
        }

        return asset;
    }

    /// <summary>Destroys the created object. Called when the bundle is unloaded together with its objects.</summary>
    public void Destroy() => asset?.Destroy();

    /// <summary>Creates the asset. Must call <see cref="Settle"/> early, because assets can refer to each other in circles.</summary>
    protected abstract void Make();

    protected void Settle(EngineObject made) => asset = made;
}
