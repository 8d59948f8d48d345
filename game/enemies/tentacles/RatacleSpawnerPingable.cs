using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Spawns tentacles that guard its areas, and sends signals when one of them has died and when all have died.</summary>
public sealed class RatacleSpawnerPingable : PingableStateBehaviour
{
    public Ratacle ratacleTemplate = null!;
    public int amount = 1;

    /// <summary>Whether <see cref="radius"/> is the size of the guarded areas. If false, each tentacle uses its own radius.</summary>
    public bool overrideRadius;
    public float radius;

    /// <summary>The areas that the tentacles guard. If empty, they guard the spawner's position.</summary>
    public List<Transform> areas = [];

    public BehaviourTriggerCollection onDeath = new("On Death");
    public BehaviourTriggerCollection onAllDead = new("On All Dead");

    private readonly List<Ratacle> ratacles = [];
    private bool anyRatacleDied;

    public float? OverrideRadius => overrideRadius ? radius : null;
    public IReadOnlyList<Ratacle> Ratacles => ratacles;
    public override IEnumerable<IActivationNode> Receivers => [.. onDeath.Receivers, .. onAllDead.Receivers];

    public void SpawnRatacles() => SpawnRatacles(amount);

    public void SpawnRatacles(int count)
    {
        if (count <= 0) return;
        for (var i = 0; i < count; i++) SpawnRatacle();
        onAllDead.Invoke(this, false, 0f);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (areas.Count == 0) areas.Add(Transform);
    }

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(ratacleTemplate, Math.Max(amount, 1));
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        SpawnRatacles(parameter.parameterType == PingParameterType.Int ? parameter.intParameter : amount);

    public override void Propagate()
    {
        onDeath.Propagate(this, anyRatacleDied, 0f);
        onAllDead.Propagate(this, anyRatacleDied && ratacles.Count == 0, 0f);
    }

    public override void SetState(IReader reader)
    {
        for (var i = ratacles.Count - 1; i >= 0; i--) PoolManager.Free(ratacles[i]);
        ratacles.Clear();
        anyRatacleDied = reader.ReadBoolean();
        for (int left = reader.ReadByte(); left > 0; left--) SpawnRatacle()?.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(anyRatacleDied);
        writer.WriteByte(ratacles.Count);
        foreach (var ratacle in ratacles) ratacle.GetState(writer);
    }

    private Ratacle? SpawnRatacle()
    {
        if (PoolManager.Allocate(ratacleTemplate) is not { } ratacle) return null;
        ratacle.SetSpaceCheck(IsSpaceAvailable);
        ratacle.SetAreas(areas, OverrideRadius);
        ratacle.OnDeath += HandleDeath;
        ratacle.Transform.SetParent(Transform);
        ratacles.Add(ratacle);
        return ratacle;
    }

    private bool IsSpaceAvailable(Ratacle asking, Vector3 place, float room)
    {
        foreach (var other in ratacles)
            if (other != asking && Vector3.Distance(other.Transform.Position, place) < room) return false;
        return true;
    }

    private void HandleDeath(Ratacle ratacle)
    {
        anyRatacleDied = true;
        ratacles.Remove(ratacle);
        onDeath.Invoke(this, true, 0f);
        onAllDead.Invoke(this, ratacles.Count == 0, 0f);
        PoolManager.Free(ratacle);
    }
}
