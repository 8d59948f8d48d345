using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Persistence;

namespace Vimbrel.Tests.Kit;

/// <summary>A saved moment of a playthrough, with a record of what was seen and heard after it.</summary>
public sealed class Bookmark
{
    /// <summary>
    /// Seconds between two observations of the room, and for which the room is observed after saving and after loading. The time after
    /// loading is shorter because loading itself takes frames.
    /// </summary>
    private const double Pause = 0.1, Before = 1.2, After = 0.8;

    private readonly SaveDataHeader header;
    private readonly byte[] save;
    private readonly Impression seen;

    private readonly SceneEntryPoint entry = SceneManager.EntryPoint;

    private Bookmark(SaveDataHeader header, byte[] save, Impression seen) => (this.header, this.save, this.seen) = (header, save, seen);

    private static SaveData Store => SaveManager.Instance.SaveData!;

    /// <summary>
    /// Saves the game to the disk and observes the room without any input. Returns null if this moment can't be compared.
    /// </summary>
    /// <param name="whenSaved">Called immediately after saving.</param>
    public static Bookmark? Take(Rehearsal player, Action whenSaved)
    {
        // If a checkpoint is still saving the game, it stores its own position instead of the hero's. So this must finish first.
        player.Until(static () => !SaveManager.Instance.IsSaving, "nothing else is being saved");
        var seen = new Impression();
        seen.Look();
        // A checkpoint may save again even before this save has been reported.
        var writes = 0;
        Action<WriteState> note = state => writes += state == WriteState.IsWriting ? 1 : 0;
        SaveManager.OnMemoryWrite += note;
        var isSaved = false;
        SaveManager.Instance.Save(force: true, () => isSaved = true);
        player.Until(() => isSaved, "the room is saved");
        whenSaved();
        // Loading a save removes bombs in the air. If one is about to hit its thrower, the hit is lost, so the states before and after
        // loading can't be compared.
        var lumps = new List<GenericBombProjectile>();
        SceneObject.FindAll(lumps);
        var isHitDue = lumps.Exists(static lump => lump.IsReturningToSender);
        SaveManager.Instance.ForceFlushToDisk();
        Look(player, seen, Before);
        SaveManager.OnMemoryWrite -= note;
        // This moment can't be compared with its save if the hero has left the room, a checkpoint has saved again, or a bomb is flying back
        // to its thrower.
        if (SceneManager.IsUnderWay || writes != 1 || isHitDue) return null;
        player.Until(static () => !SaveManager.Instance.ForceFlushToDisk(), "the save is on the disk");
        var header = Store.GetHeaderAsync(Store.AutoSaveIdentifier).Result!;
        return new Bookmark(header, Store.LoadAsync(Store.AutoSaveIdentifier).Result!.ToArray(), seen);
    }

    /// <summary>Loads the saved moment like Continue in the main menu, and returns the differences.</summary>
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

    /// <summary>Loads the saved moment like after the hero's death, and returns the differences.</summary>
    public IEnumerable<string> Fall(Rehearsal player)
    {
        // After a death, the hero continues in the current room. The saved moment can't be tested if he had entered this room by another
        // entrance.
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
            throw new IOException("The save can't be written.");
        var reading = SaveManager.Instance.ReadFromDisk(header.Identifier!);
        player.Until(() => reading.IsCompleted, "the save is read");
        if (!reading.Result) throw new IOException("The save can't be read.");
    }
}
