using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content;

/// <summary>Spawns a keepsake, a small present for the hero, at this object's position when pinged.</summary>
public sealed class KeepsakePingable : PingableStateBehaviour
{
    public Bauble? keepsake;

    /// <summary>The keepsake that hasn't reached the hero yet. It is saved, because it is given only once.</summary>
    private Bauble? given;

    protected override void OnStart()
    {
        base.OnStart();
        // A keepsake must be removed whenever a save is loaded, even if the save has no data for this component.
        SaveManager.OnPreLoad += TakeBack;
    }

    protected override void OnDestroyed() => SaveManager.OnPreLoad -= TakeBack;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => Give();

    private void Give()
    {
        if (keepsake is null || PoolManager.Allocate(keepsake, Transform.Position) is not { } thing) return;
        given = thing;
        thing.OnFree += () => given = null;
    }

    private void TakeBack()
    {
        if (given.Exists()) PoolManager.Free(given);
    }

    public override void SetState(IReader reader)
    {
        if (reader.ReadBoolean()) Give();
    }

    public override void GetState(IWriter writer) => writer.Write(given.Exists());
}
