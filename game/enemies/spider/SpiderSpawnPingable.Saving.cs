using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;

/// <summary>Saves the spawner with the whole state of its spiders, because pooled objects aren't saved on their own.</summary>
public sealed partial class SpiderSpawnPingable
{
    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        if (encounterEndTargets.HasActivatableTargets()) hasAllSpidersDied = flags.Read();
        if (onSpiderDeath.HasActivatableTargets()) hasSpiderDied = flags.Read();
        spiderSpawnCount = reader.ReadByte();
        nextIndex = reader.ReadByte();
        FreeAll(activeSpiders);
        FreeAll(orbStateSpiders);
        int active = reader.ReadByte(), beaten = reader.ReadByte();
        spiderRetreatCount = null;
        for (var i = 0; i < active + beaten; i++)
            if (!ReadSpider(reader, i < active ? activeSpiders : orbStateSpiders)) return;
        if (reader.ReadBoolean()) spiderRetreatCount = reader.ReadByte();
    }

    public override void GetState(IWriter writer)
    {
        using (var flags = new BooleanWriter(writer))
        {
            if (encounterEndTargets.HasActivatableTargets()) flags.Write(hasAllSpidersDied);
            if (onSpiderDeath.HasActivatableTargets()) flags.Write(hasSpiderDied);
        }

        // The number of spiders to spawn can be negative, because signals may subtract more spiders than are left to spawn. It is then
        // saved as 0.
        writer.WriteByte(Math.Clamp(spiderSpawnCount, 0, byte.MaxValue));
        writer.WriteByte(nextIndex);
        writer.WriteByte(activeSpiders.Count);
        writer.WriteByte(orbStateSpiders.Count);
        foreach (var active in activeSpiders) Write(active, writer);
        foreach (var beaten in orbStateSpiders) Write(beaten, writer);
        writer.Write(spiderRetreatCount is not null);
        if (spiderRetreatCount is { } count) writer.WriteByte(count);
    }

    private static void Write(ActiveSpider active, IWriter writer)
    {
        writer.WriteByte(active.Index);
        writer.Write(active.Spider.SavedPosition);
        active.Spider.GetState(writer);
    }

    private bool ReadSpider(IReader reader, List<ActiveSpider> list)
    {
        int index = reader.ReadByte();
        var position = reader.ReadVector3();
        if (TakeSpider(index, position) is not { } spider)
        {
            this.Error("The save contains a spider of the unknown type {0}. This and the following spiders aren't restored.", index);
            return false;
        }

        spider.SetState(reader);
        // The position is set separately. The spider's own data contains none if the spider had never moved before the save, and one in the
        // air if it was flying.
        spider.controlledTransform.WarpPosition(position);
        spider.OnStateChanged += HandleStateChanged;
        list.Add(new ActiveSpider(index, spider));
        return true;
    }

    private static void FreeAll(List<ActiveSpider> spiders)
    {
        foreach (var active in spiders)
            if (active.Spider.Exists()) PoolManager.Free(active.Spider);
        spiders.Clear();
    }
}
