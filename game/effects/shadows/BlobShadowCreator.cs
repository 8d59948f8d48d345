using Engine;

public sealed class BlobShadowCreator : Component
{
    public BlobShadow blobShadowTemplate = null!;

    private bool initialized;

    public BlobShadow? CurrentBlobShadow { get; private set; }

    /// <summary>Creates the shadow if it doesn't exist yet. Must be called before <see cref="CurrentBlobShadow"/> is used.</summary>
    public void Initialize()
    {
        if (initialized) return;
        initialized = true;
        CurrentBlobShadow = BlobShadow.AddBlobShadow(blobShadowTemplate, Object, visible: true);
    }

    protected override void OnStart()
    {
        Initialize();
        PoolManager.PreAllocate(blobShadowTemplate, 1);
    }
}
