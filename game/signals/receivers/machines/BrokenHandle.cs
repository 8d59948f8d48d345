using Engine;

/// <summary>A handle whose top lies somewhere in the level: put down beside it, it mends the handle.</summary>
public sealed class BrokenHandle : Component
{
    private const float Reach = 1f;

    /// <summary>The piece that is missing.</summary>
    public Transform brokenHandleTop = null!;

    private Transform? baseTransform;
    private Transform? handleTransform;
    private bool restored;

    protected override void OnCreated()
    {
        baseTransform = Transform.Find("Base");
        handleTransform = Transform.Find("Handle");
    }

    protected override void OnStart() => Show();

    protected override void OnFrame()
    {
        if (!brokenHandleTop.Exists()) return;
        var isHere = (brokenHandleTop.Position - Transform.Position).SqrLength < Reach * Reach;
        if (restored == isHere || (isHere && brokenHandleTop.Parent is not null)) return;
        restored = isHere;

        // It stays where it was put, unseen: so its saved place mends the handle after each load, or takes it apart again.
        brokenHandleTop.Object.SetActive(!restored);
        Show();
    }

    private void Show()
    {
        baseTransform?.Object.SetActive(!restored);
        handleTransform?.Object.SetActive(restored);
    }
}
