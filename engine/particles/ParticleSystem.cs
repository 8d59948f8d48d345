using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Emits and moves particles, which are small images. Also simulated while off screen.</summary>
public sealed class ParticleSystem : Component, IFrameEffect
{
    /// <summary>Maximum step in seconds for <see cref="Simulate"/>.</summary>
    private const float SimulatedStep = 1f / 50f;

    private static readonly Stack<List<ParticleSystem>> SpareFamilies = [];

    private readonly ParticleSimulation simulation;
    [Serialized] private ParticleSheet sheet = new() { columns = 1, rows = 1 };
    private ParticleRenderer? renderer;

    // Other components may use the system in their creation callbacks, before its own enable callback. The system then starts immediately,
    // so that they find it playing.
    private bool isAwake, isStarted, isPaused, playsWhenActive;

    public ParticleSystem() => simulation = new ParticleSimulation(this);

    // General settings.

    /// <summary>Duration of a run in seconds. A looping system then starts again.</summary>
    [field: Serialized] public float Duration { get; set; } = 5f;

    [field: Serialized] public bool Loop { get; set; } = true;

    /// <summary>Whether the system plays whenever its object becomes active.</summary>
    [field: Serialized] public bool PlayOnCreation { get; set; } = true;

    [field: Serialized] public int MaxParticles { get; set; } = 1000;

    /// <summary>Seed that makes each run identical; 0 uses a different one for each run.</summary>
    [field: Serialized] public uint RandomSeed { get; set; }

    [field: Serialized] public ParticleSpace Space { get; set; }

    // Emission settings.

    [field: Serialized] public bool EmissionEnabled { get; set; } = true;

    /// <summary>Emitted particles per second. With a range, the upper limit is used.</summary>
    [field: Serialized] public ParticleNumber EmissionRate { get; set; } = 10f;

    [field: Serialized] public List<ParticleBurst> Bursts { get; set; } = [];
    [field: Serialized] public ParticleShape Shape { get; set; } = ParticleShape.Cone(25f, 1f);

    // Initial properties of each particle.

    [field: Serialized] public ParticleNumber StartLifetime { get; set; } = 5f;
    [field: Serialized] public ParticleNumber StartSpeed { get; set; } = 5f;
    [field: Serialized] public ParticleNumber StartSize { get; set; } = 1f;
    [field: Serialized] public ParticleNumber StartRotation { get; set; }
    [field: Serialized] public ParticleColor StartColor { get; set; } = Color.White;

    // Properties during a particle's life.

    /// <summary>Gravity as a multiple of the normal gravity.</summary>
    [field: Serialized] public ParticleNumber Gravity { get; set; }

    /// <summary>Angular velocity in degrees per second.</summary>
    [field: Serialized] public ParticleNumber AngularVelocity { get; set; }

    [field: Serialized] public Gradient? ColorOverLifetime { get; set; }
    [field: Serialized] public Curve? SizeOverLifetime { get; set; }

    /// <summary>
    /// Layers of the objects from which particles bounce off; 0 turns collisions off. Both objects receive a callback for each collision.
    /// </summary>
    [field: Serialized] public int CollisionLayers { get; set; }

    /// <summary>Fraction of the speed that remains after a collision.</summary>
    [field: Serialized] public float Bounce { get; set; } = 0.5f;

    /// <summary>Colliders that act as triggers: this object receives a callback while particles are inside their bounding boxes.</summary>
    [field: Serialized] public List<Collider> Triggers { get; set; } = [];

    /// <summary>Systems that emit additional particles when one of this system's particles is created, collides or dies.</summary>
    [field: Serialized] public List<ParticleSubEmitter> SubEmitters { get; set; } = [];

    [field: Serialized] public bool SubEmittersEnabled { get; set; } = true;

    public ref ParticleSheet Sheet => ref sheet;

    /// <summary>The renderer, which is added to the object if necessary.</summary>
    public ParticleRenderer Renderer =>
        renderer.Exists() ? renderer : renderer = Object.Get<ParticleRenderer>() ?? Object.Add<ParticleRenderer>();

    // Playback state.

    /// <summary>Seconds since the start of the run.</summary>
    public float Time
    {
        get => simulation.Time;
        set => simulation.Time = value;
    }

    public int ParticleCount => simulation.Count;

    /// <summary>
    /// Whether the system plays: from its start until emission has ended and the last particle has died, but not during a pause.
    /// </summary>
    public bool IsPlaying
    {
        get
        {
            Wake();
            return isStarted && !isPaused && IsAliveAlone;
        }
    }

    public bool IsPaused => isPaused;

    public bool IsEmitting
    {
        get
        {
            Wake();
            return simulation.IsEmitting;
        }
    }

    internal ParticleSimulation Simulation => simulation;
    private bool IsAliveAlone => simulation.IsEmitting || simulation.Count > 0;

    /// <summary>Returns whether the system still emits or has particles.</summary>
    public bool IsAlive(bool withChildren = true)
    {
        Wake();
        if (IsAliveAlone) return true;
        if (!withChildren) return false;
        var family = TakeFamily();
        var isAlive = family.Exists(static system => system.IsAlive(false));
        GiveBack(family);
        return isAlive;
    }

    /// <summary>
    /// Starts the system, or resumes it after a pause. Has no effect while it already emits. On an inactive object, the system starts when
    /// the object becomes active.
    /// </summary>
    public void Play(bool withChildren = true) => ForAll(withChildren, static system => system.PlayAlone());

    public void Pause(bool withChildren = true) => ForAll(withChildren, static system =>
    {
        if (system.IsAliveAlone) system.isPaused = true;
        system.playsWhenActive = false;
    });

    public void Stop(bool withChildren = true, ParticleStop behaviour = ParticleStop.StopEmitting)
    {
        ForAll(withChildren, static system => system.StopAlone());
        if (behaviour == ParticleStop.StopAndClear) Clear(withChildren);
    }

    public void Clear(bool withChildren = true) => ForAll(withChildren, static system =>
    {
        system.simulation.Clear();
        system.Changed();
    });

    /// <summary>Immediately simulates the given time, from the start or the current state, and pauses the system.</summary>
    public void Simulate(float seconds, bool withChildren = true, bool restart = true, bool fixedSteps = true)
    {
        if (!withChildren)
        {
            BeginSimulation(restart);
            for (var left = seconds; left > 0f; left -= StepOf(left, fixedSteps)) simulation.Advance(StepOf(left, fixedSteps));
            Changed();
            return;
        }

        // All systems advance together, because particles can be emitted from one system into another.
        var family = TakeFamily();
        foreach (var system in family) system.BeginSimulation(restart);
        for (var left = seconds; left > 0f; left -= StepOf(left, fixedSteps))
            foreach (var system in family) system.simulation.Advance(StepOf(left, fixedSteps));
        foreach (var system in family) system.Changed();
        GiveBack(family);
    }

    public void Emit(int count) => Emit(default, count);

    public void Emit(in ParticleEmission values, int count = 1)
    {
        Wake();
        simulation.Emit(in values, count);
        Changed();
    }

    /// <summary>Copies the living particles and returns their number.</summary>
    public int GetParticles(Span<Particle> into)
    {
        var living = simulation.Living;
        var count = Math.Min(living.Length, into.Length);
        living[..count].CopyTo(into);
        return count;
    }

    /// <summary>Replaces all particles.</summary>
    public void SetParticles(ReadOnlySpan<Particle> values)
    {
        Wake();
        simulation.Replace(values);
        Changed();
    }

    protected internal override void OnCreated() => _ = Renderer;

    protected internal override void OnEnabled()
    {
        FrameEffects.Add(this);
        Wake();
        if (playsWhenActive) PlayAlone();
    }

    protected internal override void OnDisabled()
    {
        FrameEffects.Remove(this);
        simulation.Stop();
        simulation.Clear();
        isAwake = isStarted = isPaused = false;
    }

    void IFrameEffect.Advance(float delta)
    {
        if (isPaused || delta <= 0f || !IsAliveAlone) return;
        simulation.Advance(delta);
        Changed();
    }

    private void Wake()
    {
        if (isAwake || IsDestroyed || !Object.ActiveInHierarchy || Object.IsTemplate || !Enabled) return;
        isAwake = true;
        if (PlayOnCreation) PlayAlone();
    }

    private void PlayAlone()
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (!IsActiveAndEnabled)
        {
            playsWhenActive = true;
            return;
        }

        isAwake = true;
        playsWhenActive = false;
        if (!IsAliveAlone || (!isPaused && !simulation.IsEmitting)) simulation.Start();
        isStarted = true;
        isPaused = false;
    }

    private void StopAlone()
    {
        isAwake |= Object.ActiveInHierarchy;
        playsWhenActive = isPaused = false;
        simulation.Stop();
    }

    // The last step can be shorter, so that the total time is exact.
    private static float StepOf(float left, bool fixedSteps) => fixedSteps ? Math.Min(left, SimulatedStep) : left;

    private void BeginSimulation(bool restart)
    {
        isAwake |= Object.ActiveInHierarchy;
        if (restart)
        {
            simulation.Clear();
            simulation.Start();
        }
        else if (!isStarted)
        {
            simulation.Start();
        }

        isStarted = isPaused = true;
    }

    private void Changed()
    {
        if (renderer is { Slot: >= 0 }) Visibility.MarkStale(renderer);
    }

    private void ForAll(bool withChildren, Action<ParticleSystem> action)
    {
        if (!withChildren)
        {
            action(this);
            return;
        }

        var family = TakeFamily();
        foreach (var system in family) action(system);
        GiveBack(family);
    }

    /// <summary>
    /// Returns the systems on this object and its children. Each call uses its own list, because particle callbacks can call this method
    /// while an earlier list is still in use.
    /// </summary>
    private List<ParticleSystem> TakeFamily()
    {
        var family = SpareFamilies.Count > 0 ? SpareFamilies.Pop() : [];
        Object.GetAllInChildren(family, includeInactive: true);
        return family;
    }

    private static void GiveBack(List<ParticleSystem> family)
    {
        family.Clear();
        SpareFamilies.Push(family);
    }
}
