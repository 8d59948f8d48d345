using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends waves of darkness along a path while it is active, and saves those that are moving.</summary>
public sealed partial class DarknessSpawner : PingableStateBehaviour
{
    public Darkness darknessTemplate = null!;
    public DarknessData setup = new();
    public BehaviourTriggerCollection onForwardReached = new("Forward Reached");
    public BehaviourTriggerCollection onBackwardsReached = new("Backwards Reached");
    public bool active;

    /// <summary>Whether the first wave starts immediately on activation.</summary>
    public bool resetTimerOnActivation;

    private readonly List<Darkness> darknessObjects = [];
    private Action<Darkness> onPathEndAction = null!;
    private int spawns;
    private float nextSpawn;
    private bool isMovingForward = true;
    private bool wasForwardReached;
    private bool wasBackwardsReached;

    public IReadOnlyList<Darkness> Waves => darknessObjects;
    public override IEnumerable<IActivationNode> Receivers => [.. onForwardReached.Receivers, .. onBackwardsReached.Receivers];

    /// <summary>
    /// Seconds between two waves of darkness. If the number of simultaneous waves isn't set, the time is infinite, so that only a single
    /// wave comes.
    /// </summary>
    public float TimeBetweenSpawns =>
        setup.amount > 0 ? MathF.Max((setup.durationForward + setup.delayForward) / setup.amount, Time.PhysicsStep)
            : float.PositiveInfinity;

    public void ActivateDarkness(bool isActive)
    {
        active = isActive;
        spawns = 0;
        if (resetTimerOnActivation) nextSpawn = Time.Now;
    }

    public Darkness? SpawnDarkness()
    {
        var wave = Launch();
        spawns++;
        if (setup.deactivateAfterSpawns > 0 && spawns >= setup.deactivateAfterSpawns) ActivateDarkness(false);
        return wave;
    }

    /// <summary>Makes all waves fade out.</summary>
    public void ResetDarkness()
    {
        foreach (var wave in darknessObjects) wave.ResetDarkness();
    }

    public void ResetImmediate()
    {
        for (var i = darknessObjects.Count - 1; i >= 0; i--) PoolManager.Free(darknessObjects[i]);
        darknessObjects.Clear();
    }

    /// <summary>Called when a wave has returned to the pool.</summary>
    internal void Forget(Darkness wave) => darknessObjects.Remove(wave);

    protected override void OnCreated()
    {
        base.OnCreated();
        onPathEndAction = HandlePathEnd;
        if (setup.points.start.Exists() && setup.points.end.Exists()) return;
        setup.points = new DarknessPoints
        {
            start = Transform.Find("BezierLine/BezierPoint00"), end = Transform.Find("BezierLine/BezierPoint01")
        };
    }

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(darknessTemplate, Math.Max(1, setup.deactivateAfterSpawns));
        ActivatableManager.RegisterSender(this);
        // Waves that were due before the level started are skipped.
        nextSpawn = MathF.Max(nextSpawn, Time.Now);
    }

    protected override void OnFrame()
    {
        while (Time.Now >= nextSpawn)
        {
            if (active) SpawnDarkness();
            nextSpawn += TimeBetweenSpawns;
        }
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset) ResetDarkness();
        else ActivateDarkness(parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !active);
    }

    public override void Propagate()
    {
        onForwardReached.Propagate(this, !isMovingForward && wasForwardReached, 0f);
        onBackwardsReached.Propagate(this, isMovingForward && wasBackwardsReached, 0f);
    }

    public override void SetState(IReader reader)
    {
        ResetImmediate();
        var flags = new BooleanReader(reader);
        active = flags.Read();
        isMovingForward = flags.Read();
        wasForwardReached = flags.Read();
        wasBackwardsReached = flags.Read();
        // Waves are also loaded for an inactive spawner, because a spawner deactivates itself while its last wave is still moving. In older
        // saves, the data of an inactive spawner ends here.
        if (!active && !reader.HasMore()) return;
        for (int left = reader.ReadByte(); left > 0; left--) Launch()?.SetState(reader);
        nextSpawn = Time.Now + reader.ReadSingle();
    }

    public override void GetState(IWriter writer)
    {
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(active);
            flags.Write(isMovingForward);
            flags.Write(wasForwardReached);
            flags.Write(wasBackwardsReached);
        }

        if (!active && darknessObjects.Count == 0) return;
        writer.WriteByte(darknessObjects.Count);
        foreach (var wave in darknessObjects) wave.GetState(writer);
        writer.Write(nextSpawn - Time.Now);
    }

    private Darkness? Launch()
    {
        if (PoolManager.Allocate(darknessTemplate) is not { } wave) return null;
        wave.Activate(this, onPathEndAction);
        darknessObjects.Add(wave);
        return wave;
    }

    private void HandlePathEnd(Darkness wave) => onForwardReached.Invoke(this, true, 0f);
}
