using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Spawns a single spider when the level starts, and saves it with the level.</summary>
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

    // Forgets the spider when it has despawned, because the pool may then give it to another owner.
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
        // If the loaded spider is inactive, the original spider no longer existed when the game was saved. The loaded spider therefore
        // returns to the pool.
        PoolManager.Free(spider);
        spider = null;
    }

    /// <summary>Saves the spider. If it no longer exists, the state of an unused spider from the pool is written instead.</summary>
    public override void GetState(IWriter writer)
    {
        var isThere = spider.Exists();
        if (!isThere && spiderTemplate.Exists()) spider = PoolManager.Allocate(spiderTemplate, Transform.Position);
        writer.Write(spider.OrNull()?.SavedPosition ?? Transform.Position);
        spider.OrNull()?.GetState(writer);
        if (isThere) return;
        if (spider.Exists()) PoolManager.Free(spider);
        spider = null;
    }
}
