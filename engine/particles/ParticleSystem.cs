using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Emits many small pictures and moves them, on screen or off.</summary>
public sealed class ParticleSystem : Component
{
    [Serialized] private ParticleSheet sheet = new() { columns = 1, rows = 1 };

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

    [field: Serialized] public ParticleNumber AngularVelocity { get; set; }
    [field: Serialized] public Gradient? ColorOverLifetime { get; set; }
    [field: Serialized] public Curve? SizeOverLifetime { get; set; }

    public ref ParticleSheet Sheet => ref sheet;

    /// <summary>Systems that emit where a particle of this one dies or appears.</summary>
    [field: Serialized] public List<ParticleSubEmitter> SubEmitters { get; set; } = [];

    // State.

    /// <summary>Seconds since the start of the run.</summary>
    public float Time { get; set; }

    public int ParticleCount => 0;

    /// <summary>From play until emission has ended and the last particle is dead; not while paused.</summary>
    public bool IsPlaying => false;

    public bool IsPaused => false;

    /// <summary>Whether the system still emits.</summary>
    public bool IsEmitting => false;

    /// <summary>Whether it emits or has particles.</summary>
    public bool IsAlive(bool withChildren = true) => false;

    /// <summary>Resumes after a pause, starts anew after the end, changes nothing while playing.</summary>
    public void Play(bool withChildren = true) => throw new NotImplementedException();

    public void Pause(bool withChildren = true) => throw new NotImplementedException();
    public void Stop(bool withChildren = true, ParticleStop behaviour = ParticleStop.StopEmitting) => throw new NotImplementedException();
    public void Clear(bool withChildren = true) => throw new NotImplementedException();

    /// <summary>Advances at once, from the start or from where it stands, and pauses there.</summary>
    public void Simulate(float seconds, bool withChildren = true, bool restart = true, bool fixedSteps = true) => throw new NotImplementedException();

    public void Emit(int count) => throw new NotImplementedException();
    public void Emit(in ParticleEmission values, int count = 1) => throw new NotImplementedException();

    /// <summary>Copies the living particles into the caller's array and answers their number.</summary>
    public int GetParticles(Span<Particle> into) => throw new NotImplementedException();

    /// <summary>Replaces all particles.</summary>
    public void SetParticles(ReadOnlySpan<Particle> values) => throw new NotImplementedException();
}
