using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A rotating ring of health pieces. Each hit bursts one, and the level spawns orbs there.</summary>
public sealed class HealthSpawner : PingableStateBehaviour
{
    private const int FullCircle = 360;
    private const float ColliderHeight = 1f;

    /// <summary>Size of the glow in the centre of the ring, for a ring with a radius of 1.</summary>
    private static readonly Vector3 orgGlowSize = new(3f, 2.5f, 1f);

    /// <summary>Maximum number of pieces on the ring, from 1 to 8.</summary>
    public int orbTotal = 3;

    public float radius = 1f;

    /// <summary>Rotation speed of the ring in degrees per second.</summary>
    public float rotationSpeed = 100f;

    public Setup setup = new();
    public BehaviourTriggerCollection onOrbRemove = new();
    public BehaviourTriggerCollection onOrbsDepleted = new();

    /// <summary>The pieces that form the ring. The key is the piece's angle on the ring in whole degrees.</summary>
    private readonly Dictionary<int, Transform> orbs = [];

    private bool wasOrbRemoved;
    private bool wasOrbsDepleted;

    public override IIdentifiableStateType StateBehaviourType =>
        onOrbRemove.GetStateType(onOrbsDepleted.GetStateType(IIdentifiableStateType.NoSaveStateAndNoIdentifier));

    public override IEnumerable<IActivationNode> Receivers => onOrbRemove.Receivers.Concat(onOrbsDepleted.Receivers);

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(setup.orbGraphics, 1);
        foreach (var template in setup.orbSpawnParticles) PoolManager.PreAllocate(template, 1);
        SaveManager.OnPostLoad += HandlePostLoad;
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnDestroyed() => SaveManager.OnPostLoad -= HandlePostLoad;

    protected override void OnEdited()
    {
        orbTotal = Math.Max(orbTotal, 1);
        if (setup.centerGlow.Exists()) setup.centerGlow.LocalScale = orgGlowSize * radius;
        if (!setup.collider.Exists() || !setup.orbHolder.Exists()) return;
        var offset = setup.orbHolder.Position - Transform.Position;
        setup.collider.Center = new Vector3(offset.x, ColliderHeight, offset.z);
        setup.collider.Radius = radius;
    }

    protected override void OnFrame()
    {
        if (setup.orbHolder.Exists()) setup.orbHolder.Rotation *= Quaternion.AngleAxis(rotationSpeed * Time.Delta, Vector3.Up);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset) SetOrbAmount(orbTotal, force: false);
        else if (orbs.Count > 0) SetOrbAmount(orbs.Count - 1, force: false);
    }

    /// <summary>Lets pieces burst or adds new ones, until the given number of pieces exists.</summary>
    /// <param name="force">Whether to create all pieces anew.</param>
    public void SetOrbAmount(int amount, bool force)
    {
        if (force || amount > orbTotal)
        {
            foreach (var orb in orbs.Values)
                if (orb.Exists()) PoolManager.Free(orb.Object);
            orbs.Clear();
            orbTotal = Math.Max(amount, 1);
        }

        while (orbs.Count > amount && RemoveOrb())
        {
        }

        while (orbs.Count < amount && AddOrb())
        {
        }

        if (orbs.Count > 0) return;
        wasOrbsDepleted = true;
        onOrbsDepleted.Invoke(this, true, 0f);
    }

    private void HandlePostLoad()
    {
        SetOrbAmount(orbTotal, force: true);
        if (setup.onHit.Exists()) setup.onHit.IsActive = true;
    }

    private bool AddOrb()
    {
        for (var angle = 0; angle < FullCircle; angle += FullCircle / orbTotal)
        {
            if (orbs.ContainsKey(angle)) continue;
            if (PoolManager.Allocate(setup.orbGraphics) is not { } orb) return false;
            orb.SetParent(setup.orbHolder);
            // The piece faces away from the centre.
            (orb.Position, orb.Rotation) = (PlaceOf(angle), setup.orbHolder.Rotation * Quaternion.AngleAxis(angle, Vector3.Up));
            orbs.Add(angle, orb);
            return true;
        }

        return false;
    }

    private bool RemoveOrb()
    {
        for (var angle = 0; angle < FullCircle; angle += FullCircle / orbTotal)
        {
            if (!orbs.Remove(angle, out var orb)) continue;
            foreach (var template in setup.orbSpawnParticles) PoolManager.Allocate(template, orb.Position)?.Play();
            // The next orbs appear where this piece has burst. Its transform can serve as their position, because it doesn't move when it
            // returns to the pool.
            if (setup.orbSpawner.Exists()) setup.orbSpawner.positionOverride = orb;
            PoolManager.Free(orb.Object);
            wasOrbRemoved = true;
            onOrbRemove.Invoke(this, true, 0f);
            return true;
        }

        return false;
    }

    private Vector3 PlaceOf(int angle)
    {
        var holder = setup.orbHolder;
        return holder.Position + holder.Rotation * (Quaternion.AngleAxis(angle, Vector3.Up) * (Vector3.Forward * radius));
    }

    public override void Propagate()
    {
        onOrbRemove.Propagate(this, wasOrbRemoved, 0f);
        onOrbsDepleted.Propagate(this, wasOrbsDepleted, 0f);
    }

    public override void SetState(IReader reader) => (wasOrbRemoved, wasOrbsDepleted) = reader.ReadFlags();
    public override void GetState(IWriter writer) => writer.WriteFlags(wasOrbRemoved, wasOrbsDepleted);

    [Serializable]
    public sealed class Setup
    {
        public Transform? centerGlow;

        /// <summary>The rotating parent of the pieces.</summary>
        public Transform orbHolder = null!;

        /// <summary>Template of a single piece.</summary>
        public Transform orbGraphics = null!;

        public HitableStateBehaviour? onHit;
        public CapsuleCollider? collider;
        public OrbSpawnPingable? orbSpawner;
        public OneShotParticles[] orbSpawnParticles = [];
    }
}
