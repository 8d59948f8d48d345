using Engine;

/// <summary>A handle whose top is somewhere else in the level. Repaired when the top is put down next to it.</summary>
public sealed class BrokenHandle : Component
{
    private const float Reach = 1f;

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

        // The top is only hidden and keeps its position. After loading a save, the saved position determines whether the handle is
        // repaired.
        brokenHandleTop.Object.SetActive(!restored);
        Show();
    }

    private void Show()
    {
        baseTransform?.Object.SetActive(!restored);
        handleTransform?.Object.SetActive(restored);
    }
}
