using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets one spider down here when the level begins, and keeps it in the level's save.</summary>
public sealed class SingleSpiderCreator : ErrorLessStateBehaviour
{
    public Spider? spiderTemplate;

    private Spider? spider;

    protected override void OnStart()
    {
        base.OnStart();
        if (!Take(Transform.Position)) return;
        spider!.Activate();
    }

    private bool Take(Vector3 position)
    {
        if (!spiderTemplate.Exists() || (spider = PoolManager.Allocate(spiderTemplate, position)) is null) return false;
        spider.OnStateChanged += HandleStateChanged;
        return true;
    }

    // The pool gives it to somebody else from then on.
    private void HandleStateChanged(Spider sender, SpiderState state)
    {
        if (state != SpiderState.Despawned) return;
        sender.OnStateChanged -= HandleStateChanged;
        if (ReferenceEquals(sender, spider)) spider = null;
    }

    public override void SetState(IReader reader)
    {
        if (spider.Exists()) PoolManager.Free(spider);
        spider = null;
        var position = reader.ReadVector3();
        if (!Take(position)) return;
        spider!.SetState(reader);
        spider.controlledTransform.WarpPosition(position);
        if (spider.State != SpiderState.Frozen) return;
        // Saved after its end.
        PoolManager.Free(spider);
        spider = null;
    }

    /// <summary>A spider that has gone is written as one that sleeps.</summary>
    public override void GetState(IWriter writer)
    {
        var isThere = spider.Exists();
        if (!isThere && spiderTemplate.Exists()) spider = PoolManager.Allocate(spiderTemplate, Transform.Position);
        writer.Write(spider.OrNull()?.Position ?? Transform.Position);
        spider.OrNull()?.GetState(writer);
        if (isThere) return;
        if (spider.Exists()) PoolManager.Free(spider);
        spider = null;
    }
}
