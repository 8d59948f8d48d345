using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Emits many small pictures and moves them, on screen or off.</summary>
public sealed class ParticleSystem : Component, IFrameEffect
{
    /// <summary>How far a simulated system goes in one step.</summary>
    private const float SimulatedStep = 1f / 50f;

    private static readonly Stack<List<ParticleSystem>> SpareFamilies = [];

    private readonly ParticleSimulation simulation;
    [Serialized] private ParticleSheet sheet = new() { columns = 1, rows = 1 };
    private ParticleRenderer? renderer;

    // An active object's system counts as awake from its first use on, so that creation callbacks already find it playing.
    private bool isAwake, isStarted, isPaused, playsWhenActive;

    public ParticleSystem() => simulation = new ParticleSimulation(this);

    // The system.

    /// <summary>Seconds of one run; a looping system begins anew after them.</summary>
    [field: Serialized] public float Duration { get; set; } = 5f;

    [field: Serialized] public bool Loop { get; set; } = true;

    /// <summary>Plays whenever the object becomes active.</summary>
    [field: Serialized] public bool PlayOnCreation { get; set; } = true;

    [field: Serialized] public int MaxParticles { get; set; } = 1000;

    /// <summary>0 takes another seed at every start; any other repeats exactly.</summary>
    [field: Serialized] public uint RandomSeed { get; set; }

    [field: Serialized] public ParticleSpace Space { get; set; }

    // Emission.

    [field: Serialized] public bool EmissionEnabled { get; set; } = true;

    /// <summary>Particles a second; the upper end is the maximum rate.</summary>
    [field: Serialized] public ParticleNumber EmissionRate { get; set; } = 10f;

    [field: Serialized] public List<ParticleBurst> Bursts { get; set; } = [];
    [field: Serialized] public ParticleShape Shape { get; set; } = ParticleShape.Cone(25f, 1f);

    // Each particle's start.

    [field: Serialized] public ParticleNumber StartLifetime { get; set; } = 5f;
    [field: Serialized] public ParticleNumber StartSpeed { get; set; } = 5f;
    [field: Serialized] public ParticleNumber StartSize { get; set; } = 1f;
    [field: Serialized] public ParticleNumber StartRotation { get; set; }
    [field: Serialized] public ParticleColor StartColor { get; set; } = Color.White;

    // Its life.

    /// <summary>In shares of the level's gravity.</summary>
    [field: Serialized] public ParticleNumber Gravity { get; set; }

    /// <summary>In degrees a second.</summary>
    [field: Serialized] public ParticleNumber AngularVelocity { get; set; }

    [field: Serialized] public Gradient? ColorOverLifetime { get; set; }
    [field: Serialized] public Curve? SizeOverLifetime { get; set; }

    /// <summary>The layers that particles bounce off; both objects hear of it. 0 flies through everything.</summary>
    [field: Serialized] public int CollisionLayers { get; set; }

    /// <summary>How much speed a bounce leaves.</summary>
    [field: Serialized] public float Bounce { get; set; } = 0.5f;

    /// <summary>Volumes whose touch by particles is reported to this object.</summary>
    [field: Serialized] public List<Collider> Triggers { get; set; } = [];

    /// <summary>Systems that emit where a particle of this one appears, bounces or dies.</summary>
    [field: Serialized] public List<ParticleSubEmitter> SubEmitters { get; set; } = [];

    [field: Serialized] public bool SubEmittersEnabled { get; set; } = true;

    public ref ParticleSheet Sheet => ref sheet;

    /// <summary>Draws the particles; the system adds it to its object.</summary>
    public ParticleRenderer Renderer =>
        renderer.Exists() ? renderer : renderer = Object.Get<ParticleRenderer>() ?? Object.Add<ParticleRenderer>();

    // State.

    /// <summary>Seconds since the start of the run.</summary>
    public float Time
    {
        get => simulation.Time;
        set => simulation.Time = value;
    }

    public int ParticleCount => simulation.Count;

    /// <summary>From play until emission has ended and the last particle is dead; not while paused.</summary>
    public bool IsPlaying
    {
        get
        {
            Wake();
            return isStarted && !isPaused && IsAliveAlone;
        }
    }

    public bool IsPaused => isPaused;

    /// <summary>Whether the system still emits.</summary>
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

    /// <summary>Whether it emits or has particles.</summary>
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

    /// <summary>Resumes after a pause, starts anew after the end, changes nothing while it emits; on an inactive object it waits.</summary>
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

    /// <summary>Advances at once, from the start or from where it stands, and pauses there.</summary>
    public void Simulate(float seconds, bool withChildren = true, bool restart = true, bool fixedSteps = true)
    {
        if (!withChildren)
        {
            BeginSimulation(restart);
            for (var left = seconds; left > 0f; left -= StepOf(left, fixedSteps)) simulation.Advance(StepOf(left, fixedSteps));
            Changed();
            return;
        }

        // Side by side: what one system emits into another belongs to the same moment.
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

    /// <summary>Copies the living particles into the caller's array and answers their number.</summary>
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

    // The last step is shorter, so that the end is met exactly.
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

    /// <summary>The systems on this object and below it. Whoever hears of particles may ask for another
    /// family before this list is given back.</summary>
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
