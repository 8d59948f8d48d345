/*
 * Collects the positions of the child objects once on creation and hands them to the walker as a
 * route when pinged. The walker calls OnPathReached at the end, which stores the arrival for saves
 * and Propagate and fires the trigger. After loading, the callback is registered again.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends a character to the initial positions of this component's child objects, one after another, sorted by name.</summary>
public sealed class NpcRoutePingable : PingableStateBehaviour
{
    public NpcAnimationWalk walker = null!;
    public BehaviourTriggerCollection onPathReached = new("On Path Reached");

    private Vector3[] path = [];
    private bool wasPathReached;

    public override IIdentifiableStateType StateBehaviourType =>
        onPathReached.GetStateType(IIdentifiableStateType.NoSaveStateAndNoIdentifier);
    public override IEnumerable<IActivationNode> Receivers => onPathReached.Receivers;

    protected override void OnCreated()
    {
        var places = this.GetChildrenArray();
        // Ordinal order compares character by character, so "Point10" comes before "Point2".
        // Numbers in the names need leading zeros.
        Array.Sort(places, static (a, b) => string.CompareOrdinal(a.Name, b.Name));
        path = Array.ConvertAll(places, static place => place.Position);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        SaveManager.OnPostLoad += OnPostLoad;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    /// <summary>
    /// If the walker is already on his way, he queues the route but drops the callback, so this
    /// arrival doesn't fire onPathReached.
    /// </summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        walker.EnqueueTarget(path, OnPathReached);

    public override void Propagate() => onPathReached.Propagate(this, wasPathReached, 0f);
    public override void SetState(IReader reader) => wasPathReached = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(wasPathReached);

    /// <summary>
    /// The walker accepts the callback only if his loaded path matches the end of this route.
    /// </summary>
    private void OnPostLoad() => walker.ListenAgain(path, OnPathReached);

    private void OnPathReached()
    {
        // Set first, because a receiver may save the game.
        wasPathReached = true;
        onPathReached.Invoke(this, true, 0f);
    }
}
