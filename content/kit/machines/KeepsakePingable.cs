using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Spawns a keepsake, a small present for the hero, at this object's position when pinged.</summary>
public sealed class KeepsakePingable : StatelessPingable
{
    public Bauble? keepsake;

    /// <summary>The keepsake that hasn't reached the hero yet.</summary>
    private Bauble? left;

    protected override void OnStart()
    {
        base.OnStart();
        SaveManager.OnMemoryWrite += HandleSave;
        SaveManager.OnPreLoad += TakeAway;
    }

    protected override void OnDestroyed()
    {
        SaveManager.OnMemoryWrite -= HandleSave;
        SaveManager.OnPreLoad -= TakeAway;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (keepsake is null || PoolManager.Allocate(keepsake, Transform.Position) is not { } thing) return;
        left = thing;
        thing.OnFree += () => left = null;
    }

    // Keepsakes aren't saved. The hero receives it at once when the game is saved, because it would be lost if the player quit now.
    private void HandleSave(WriteState state)
    {
        if (state != WriteState.IsWriting || !left.Exists() || PlayerManager.Health is not { } health) return;
        health.XP++;
        TakeAway();
    }

    // After a return to a checkpoint, the hero can get the keepsake again.
    private void TakeAway()
    {
        if (left.Exists()) PoolManager.Free(left);
    }
}
