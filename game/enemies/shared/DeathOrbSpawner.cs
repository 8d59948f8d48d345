using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Spawns the orbs that a defeated enemy leaves behind, and reports when the last one is gone.</summary>
public sealed class DeathOrbSpawner : Component, IState
{
    public int deathOrbAmount;
    public int deathOrbValue;
    public OrbSpawnInfo orbToSpawn = new();

    private readonly SafeAction<DeathOrbSpawner> orbsCleared = new();
    private readonly List<OrbWrapper> spawnedOrbs = [];
    private Vector3? deathPosition;

    public event Action<DeathOrbSpawner> OnOrbsCleared
    {
        add => orbsCleared.Subscribe(value);
        remove => orbsCleared.Unsubscribe(value);
    }

    public bool HasActiveOrbs => spawnedOrbs.Count > 0;

    /// <summary>Where the enemy died, or its current position if it is alive.</summary>
    public Vector3 Position => deathPosition ?? Transform.Position;

    public void SpawnOrb(Vector3 deathPosition)
    {
        this.deathPosition = deathPosition;
        SpawnOrb();
    }

    /// <summary>Spawns orbs until the given number exists.</summary>
    /// <param name="instant">Whether the orbs lie on the ground immediately, as after loading a save.</param>
    /// <param name="amount">The intended number of orbs. If null, the enemy's own number is used.</param>
    public void SpawnOrb(bool instant = false, int? amount = null)
    {
        if (!orbToSpawn.orbTemplate.Exists()) return;
        var info = orbToSpawn;
        if (instant)
        {
            info = orbToSpawn.Copy();
            info.moveDuration = 0f;
        }

        var before = spawnedOrbs.Count;
        for (var missing = (amount ?? deathOrbAmount) - before; missing > 0; missing--)
        {
            if (info.SpawnOrb(Position, deathOrbValue) is not { } orb) break;
            orb.OnDespawned += HandleOrbDespawn;
            spawnedOrbs.Add(orb);
        }

        if (!instant && spawnedOrbs.Count > before) spawnedOrbs[^1].Orb.spillSound.OrNull()?.Play();
    }

    public void Reset()
    {
        orbsCleared.Clear();
        deathPosition = null;
        for (var i = spawnedOrbs.Count - 1; i >= 0; i--)
        {
            var orb = spawnedOrbs[i];
            spawnedOrbs.RemoveAt(i);
            orb.Free();
        }
    }

    protected override void OnStart() => orbToSpawn.PreAllocate(Math.Max(deathOrbAmount, 1));

    protected override void OnPhysicsStep()
    {
        for (var i = spawnedOrbs.Count - 1; i >= 0; i--) spawnedOrbs[i].Update(Position);
    }

    private void HandleOrbDespawn(OrbWrapper orb)
    {
        if (spawnedOrbs.Remove(orb) && spawnedOrbs.Count == 0) orbsCleared.Invoke(this);
    }

    public void SetState(IReader reader)
    {
        Reset();
        var pack = reader.ReadByte();
        var count = BooleanPacker.Get(pack, 0) ? reader.ReadByte() : 0;
        if (BooleanPacker.Get(pack, 1)) deathPosition = reader.ReadVector3();
        SpawnOrb(instant: true, count);
    }

    public void GetState(IWriter writer)
    {
        writer.Write(BooleanPacker.Set(BooleanPacker.Set(0, 0, HasActiveOrbs), 1, deathPosition is not null));
        if (HasActiveOrbs) writer.WriteByte(spawnedOrbs.Count);
        if (deathPosition is { } fallen) writer.Write(fallen);
    }
}
