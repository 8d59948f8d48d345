/*
 * Drops a tooth whenever the dialogue manager raises ToothFall, to which OnStart subscribes
 * SpawnTooth. OnCreated collects the notes from the child objects, and SpawnTooth takes them in
 * turn or at random. TryAim turns the fall mode of a note into a landing position, and
 * FallingTooth.Drop does the rest. The position in the melody, toothIndex, is saved and restored
 * with the state.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Makes a tooth fall on each note of a melody while activated. Its child objects define the landing positions in order.</summary>
public sealed class FallingToothMelodyZone : ActivatableStateBehaviour
{
    public FallingTooth toothTemplate = null!;
    public FallingTeethArea?[] fallingTeethAreas = [];
    public float timeToLocation;
    public int damagePerHit;
    public bool chooseRandomNote;
    public ToothNote[] toothNotes = [];

    private int toothIndex;

    public void SpawnTooth()
    {
        // The subscription doesn't depend on isEnabled, so events that arrive while the zone is
        // off have to be ignored here.
        if (!isEnabled || toothNotes.Length == 0) return;
        var note = toothNotes[chooseRandomNote ? SharedRandom.Range(0, toothNotes.Length) : toothIndex];
        // Without a landing position the index stays as it is, so a melody played in order tries
        // the same note again at the next event.
        if (!TryAim(note, out var place)) return;
        FallingTooth.Drop(toothTemplate, place, MathF.Max(note.fallingHeight, 0f), timeToLocation, damagePerHit);
        // Wraps around at the end: with 3 notes, 2 is followed by 0.
        toothIndex = (toothIndex + 1) % toothNotes.Length;
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }

    /// <summary>Removes all falling teeth, and continues the melody with the saved note.</summary>
    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        // Older saves don't contain the index of the next note.
        var next = reader.HasMore() ? reader.ReadByte() : 0;
        // An index that doesn't fit the notes, such as 5 with 4 notes, restarts the melody. The
        // notes must have been collected before, as an empty array turns every index into 0.
        toothIndex = next < toothNotes.Length ? next : 0;
        // The search covers the whole scene, so teeth dropped by other zones are removed too.
        FreeAll<FallingTooth>();
        FreeAll<SplinteringTooth>();
        FreeAll<FallingToothParticle>();
    }

    public override void GetState(IWriter writer)
    {
        base.GetState(writer);
        writer.WriteByte(toothIndex);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        var notes = new List<ToothNote>();
        foreach (var child in Transform.Children)
            if (child.Get<ToothNote>() is { } note) notes.Add(note);
        // Replaces whatever was assigned to the field before.
        toothNotes = [.. notes];
    }

    protected override void OnStart()
    {
        base.OnStart();
        DialogueManager.Instance.AddSubscriber(SpawnTooth, DialogueEvent.ToothFall);
    }

    private bool TryAim(ToothNote note, out Vector3 place)
    {
        place = note.staticLocation;
        if (note.fallMode == FallMode.StaticLocation) return true;
        // Handled before the check for the hero, because areas can also be chosen without him.
        if (note.fallMode == FallMode.Zone) return FallingTeethArea.TryAim(fallingTeethAreas, note.chanceOfHittingPlayer, out place);
        if (!PlayerManager.PlayerExists) return false;
        // A negative radius counts as 0, which puts the tooth right on the hero. The y of the
        // circle is used as z below, so the offset is horizontal.
        var offset = SharedRandom.InsideUnitCircle * MathF.Max(note.radius, 0f);
        place = PlayerManager.Position +
            (note.fallMode == FallMode.PlayerDirection ? PlayerManager.Forward * note.offset : new Vector3(offset.x, 0f, offset.y));
        return true;
    }

    private static void FreeAll<T>() where T : Component
    {
        var all = new List<T>();
        SceneObject.FindAll(all);
        foreach (var one in all)
            if (one.Object.ActiveInHierarchy && PoolManager.Contains(one.Object)) PoolManager.Free(one);
    }
}
