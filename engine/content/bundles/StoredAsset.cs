using System;

namespace Engine;

/// <summary>An asset in an open bundle. It is made when it is first asked for, and from then on is the same object each time.</summary>
internal abstract class StoredAsset(string path, Type type)
{
    private EngineObject? asset;
    private bool isBeingMade;

    /// <summary>The full lower-case path. What only others of the bundle refer to has a # in it.</summary>
    public string Path { get; } = path.ToLowerInvariant();

    /// <summary>What the asset is, known without making it.</summary>
    public Type Type { get; } = type;

    public bool IsInner => Path.Contains('#', StringComparison.Ordinal);

    /// <summary>Nothing when it cannot be made; that has been reported.</summary>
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
            EngineLog.Error($"{Path} cannot be made: {error}");
        }

        return asset;
    }

    /// <summary>The bundle goes, and its objects with it.</summary>
    public void Destroy() => asset?.Destroy();

    /// <summary>Makes the asset; <see cref="Settle"/> comes as early as possible, because assets
    /// may refer to one another in circles.</summary>
    protected abstract void Make();

    protected void Settle(EngineObject made) => asset = made;
}
