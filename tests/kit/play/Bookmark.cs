using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Persistence;

namespace Vimbrel.Tests.Kit;

/// <summary>A moment of a play: the save that was made in it, and what one saw and heard from then on.</summary>
public sealed class Bookmark
{
    /// <summary>Seconds between two looks, and how long he looks before and after. A load takes frames.</summary>
    private const double Pause = 0.1, Before = 1.2, After = 0.8;

    private readonly SaveDataHeader header;
    private readonly byte[] save;
    private readonly Impression seen;

    private readonly SceneEntryPoint entry = SceneManager.EntryPoint;

    private Bookmark(SaveDataHeader header, byte[] save, Impression seen) => (this.header, this.save, this.seen) = (header, save, seen);

    private static SaveData Store => SaveManager.Instance.SaveData!;

    /// <summary>Has the game saved to the disk, and looks round without doing anything.</summary>
    /// <param name="player">Who plays.</param>
    /// <param name="whenSaved">What he does in the very moment.</param>
    public static Bookmark? Take(Rehearsal player, Action whenSaved)
    {
        // A checkpoint that is just being saved has a place of its own.
        player.Until(static () => !SaveManager.Instance.IsSaving, "nothing else is being saved");
        var seen = new Impression();
        seen.Look();
        var isSaved = false;
        SaveManager.Instance.Save(force: true, () => isSaved = true);
        player.Until(() => isSaved, "the room is saved");
        whenSaved();
        // A load takes lumps out of the air, also those that are about to hit their sender.
        var lumps = new List<GenericBombProjectile>();
        SceneObject.FindAll(lumps);
        var isHitDue = lumps.Exists(static lump => lump.IsReturningToSender);
        var isOnlyOne = true;
        Action<WriteState> note = state => isOnlyOne &= state != WriteState.IsWriting;
        SaveManager.OnMemoryWrite += note;
        SaveManager.Instance.ForceFlushToDisk();
        Look(player, seen, Before);
        SaveManager.OnMemoryWrite -= note;
        // He may have left, or come to a checkpoint.
        if (SceneManager.IsUnderWay || !isOnlyOne || isHitDue) return null;
        player.Until(static () => !SaveManager.Instance.ForceFlushToDisk(), "the save is on the disk");
        var header = Store.GetHeaderAsync(Store.AutoSaveIdentifier).Result!;
        return new Bookmark(header, Store.LoadAsync(Store.AutoSaveIdentifier).Result!.ToArray(), seen);
    }

    /// <summary>Closes the game, and goes on from there; tells what is not as it was.</summary>
    public IEnumerable<string> Continue(Rehearsal player)
    {
        if (SceneManager.IsUnderWay) player.Arrive();
        Restore(player);
        SaveManager.Instance.LoadGlobal();
        SceneManager.LoadScene(SceneManager.QueuedEntryPoint ?? SceneManager.EntryPoint, SceneManager.LoadMode.DirectTransition,
            doSave: false);
        player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists, "he goes on");
        return Look(player, new Impression(), After).Against(seen);
    }

    /// <summary>Is set back there from what he has played since; tells what is not as it was.</summary>
    public IEnumerable<string> Fall(Rehearsal player)
    {
        // Whoever has come in elsewhere is led elsewhere.
        if (SceneManager.IsUnderWay || SceneManager.EntryPoint != entry) return [];
        Restore(player);
        SceneManager.EntryPoint = entry;
        SceneManager.SetBack(Way.LoadCheckpoint);
        player.Until(static () => !SceneManager.IsUnderWay, "he stands again");
        return Look(player, new Impression(), After).Against(seen);
    }

    private static Impression Look(Rehearsal player, Impression impression, double seconds)
    {
        for (var passed = 0.0; passed < seconds && !SceneManager.IsUnderWay; passed += Pause)
        {
            player.Wait(Pause);
            impression.Look();
        }

        return impression;
    }

    private void Restore(Rehearsal player)
    {
        SaveManager.Instance.ClearMemory();
        if (!Store.SaveOverwriteAsync(header, new MemoryStream(save, 0, save.Length, writable: false, publiclyVisible: true)).Result)
            throw new IOException("The save could not be put back.");
        var reading = SaveManager.Instance.ReadFromDisk(header.Identifier!);
        player.Until(() => reading.IsCompleted, "the save is read");
        if (!reading.Result) throw new IOException("The save could not be read.");
    }
}
