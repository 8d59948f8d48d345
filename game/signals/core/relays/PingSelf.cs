using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Pings the receivers on its own object once, after the level has been loaded.</summary>
public sealed class PingSelf : ErrorLessStateBehaviour, IActivationNode
{
    public BehaviourTriggerCollection pingThis = new();

    /// <summary>Whether to include receivers on child objects. Inactive ones also require <see cref="includeDisabled"/>.</summary>
    public bool includeChildren;
    public bool includeDisabled;

    public EnableType enableType = EnableType.OnFirstLoad;

    /// <summary>The receivers found when the component was set up.</summary>
    public PingableStateBehaviour[] pingables = [];

    private bool wasTriggered;

    public enum EnableType
    {
        None = 0,
        OnFirstLoad = 1,
        OnEveryLoad = 2,
        AfterSecondFrame = 3,
    }

    public IEnumerable<IActivationNode> Receivers => pingThis.Receivers;
    public Vector3 Position => Transform.Position;

    protected override void OnReset() => SetupPingables();

    protected override void OnStart()
    {
        base.OnStart();
        if (enableType is EnableType.OnFirstLoad or EnableType.OnEveryLoad) SaveManager.OnPostLoad += HandlePostLoad;
        else if (enableType == EnableType.AfterSecondFrame) StartRoutine(PingAfterSecondFrame());
        ActivatableManager.RegisterSender(this);
    }

    public void Propagate() => pingThis.Propagate(this, wasTriggered, 0f);

    /// <summary>
    /// Adds wires to all receivers on the object that have none yet. Returns true if there were any. Used when levels are built.
    /// </summary>
    public bool SetupPingables()
    {
        var found = new List<PingableStateBehaviour>();
        if (includeChildren) GetAllInChildren(found, includeDisabled);
        else GetAll(found);
        pingables = [.. found];
        pingThis.collection = Array.FindAll(pingThis.collection, static wire => Liveness.IsAlive(wire?.Target));
        found.RemoveAll(pingThis.Receivers.Contains);
        foreach (var pingable in found)
            pingThis.Add(new BehaviourTrigger { pingParameter = new PingParameter { pingableTarget = pingable } });
        return found.Count > 0;
    }

    public override void SetState(IReader reader) => wasTriggered = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(wasTriggered);

    private void HandlePostLoad()
    {
        // If this component isn't saved, the effects of its pings aren't saved either. The pings are therefore sent again each time a save
        // is loaded, even if the existing level is only reset.
        if (enableType == EnableType.OnEveryLoad && this.IgnoreIdentifier()) wasTriggered = false;
        if (TimeManager.IsPaused) TimeManager.PauseStateChanged += PausedChangedHandler;
        else DoPings();
    }

    private void PausedChangedHandler(bool paused)
    {
        if (paused) return;
        DoPings();
        TimeManager.PauseStateChanged -= PausedChangedHandler;
    }

    private IEnumerator PingAfterSecondFrame()
    {
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        DoPings();
    }

    private void DoPings()
    {
        if (wasTriggered) return;
        wasTriggered = true;
        pingThis.Invoke(this, true, 0f);
    }
}
