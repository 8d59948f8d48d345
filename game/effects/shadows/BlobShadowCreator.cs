using Engine;

/// <summary>Gives its object a round shadow.</summary>
public sealed class BlobShadowCreator : Component
{
    public BlobShadow blobShadowTemplate = null!;

    private bool initialized;

    public BlobShadow? CurrentBlobShadow { get; private set; }

    /// <summary>Makes the shadow, once. Whoever wants to switch it asks for it first.</summary>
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
