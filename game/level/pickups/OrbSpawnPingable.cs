using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

public sealed class OrbSpawnPingable : PingableStateBehaviour
{
    /// <summary>The number is saved in a single byte.</summary>
    private const int MostSavedOrbs = byte.MaxValue;

    public SequenceMode spawnSequenceMode;
    public OrbSpawnInfo[] spawnInfos = [];

    /// <summary>Where the orbs appear. Defaults to this object's position.</summary>
    public Transform? positionOverride;

    /// <summary>Whether orbs on the ground are saved. Should be false if the object from which they came is itself restored.</summary>
    public bool persistOrbs;

    private readonly List<(int Info, OrbWrapper Orb)> orbs = [];
    private Sequence<OrbSpawnInfo> spawnSequence = new([]);
    private Action<OrbWrapper>? forget;

    public Vector3 Origin => (positionOverride.OrNull() ?? Transform).Position;

    protected override void OnCreated()
    {
        base.OnCreated();
        spawnSequence = new Sequence<OrbSpawnInfo>(spawnInfos, spawnSequenceMode, 0);
    }

    protected override void OnStart()
    {
        base.OnStart();
        foreach (var info in spawnInfos) info.PreAllocate(1);
        // Orbs must be removed whenever a save is loaded, even if the save has no data for this component.
        SaveManager.OnPreLoad += DestroyOrbs;
    }

    protected override void OnDestroyed() => SaveManager.OnPreLoad -= DestroyOrbs;

    protected override void OnEdited()
    {
        foreach (var info in spawnInfos)
        {
            info.height = Math.Clamp(info.height, 0f, float.MaxValue);
            info.randomRadius = Math.Clamp(info.randomRadius, 0f, float.MaxValue);
        }
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.intParameter < 0) this.Warning("No orbs appear, because their number is negative: {0}.", parameter.intParameter);
        else Spawn(parameter.intParameter);
    }

    public void Spawn(int count)
    {
        for (var i = 0; i < count; i++) Spawn();
        if (count > 0 && orbs is [.., var last]) last.Orb.Orb.spillSound.OrNull()?.Play();
    }

    public void Spawn()
    {
        var index = spawnSequence.Index;
        if (spawnSequence.Get(spawnSequenceMode)?.SpawnOrb(Origin) is { } orb) Keep(index, orb);
    }

    /// <summary>Returns whether an orb would fit at a position without touching anything.</summary>
    public static bool TestPosition(Vector3 position, Orb template) => !template.Object.Check(position);

    public void DestroyOrbs()
    {
        // Freeing an orb can change the list, so the orbs are removed one by one from its end.
        while (orbs is [.., var last])
        {
            orbs.RemoveAt(orbs.Count - 1);
            last.Orb.Free();
        }
    }

    protected override void OnFrame()
    {
        var origin = Origin;
        // When an orb lands, receivers may remove other orbs, so the index is checked again.
        for (var i = orbs.Count - 1; i >= 0; i--)
            if (i < orbs.Count) orbs[i].Orb.Update(origin);
    }

    private void Keep(int info, OrbWrapper orb)
    {
        orbs.Add((info, orb));
        orb.OnDespawned += forget ??= Forget;
    }

    private void Forget(OrbWrapper gone)
    {
        for (var i = 0; i < orbs.Count; i++)
        {
            if (!ReferenceEquals(orbs[i].Orb, gone)) continue;
            orbs.RemoveAt(i);
            return;
        }
    }

    public override void SetState(IReader reader)
    {
        DestroyOrbs();
        if (!persistOrbs) return;
        for (var left = reader.ReadByte(); left > 0; left--)
        {
            var info = reader.ReadByte();
            if (!spawnInfos.IsInRange(info))
            {
                // The length of an orb's data depends on its type. After an orb of unknown type, the remaining orbs can't be read either.
                this.Warning("The save contains an orb of the unknown type {0}. This and the following orbs aren't restored.", info);
                return;
            }

            if (OrbWrapper.Read(reader, spawnInfos[info], Origin) is { } orb) Keep(info, orb);
        }

        spawnSequence.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        if (!persistOrbs) return;
        var count = 0;
        foreach (var (_, orb) in orbs)
            if (!orb.Orb.IsSpent) count++;
        count = Math.Min(count, MostSavedOrbs);
        writer.WriteByte(count);
        foreach (var (info, orb) in orbs)
        {
            if (orb.Orb.IsSpent || count-- <= 0) continue;
            writer.WriteByte(info);
            orb.GetState(writer);
        }

        spawnSequence.GetState(writer);
    }
}
