using System;
using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Saves and loads the particle system at one of three levels of detail.</summary>
public sealed partial class ControlledParticleSystem
{
    // All particle systems share this buffer, because only one of them is saved at a time.
    private static Particle[] PARTICLE_BUFFER = [];

    /// <summary>Returns a buffer for at least the given number of particles, valid until the next call.</summary>
    public static Particle[] GetParticleBuffer(int count)
    {
        if (PARTICLE_BUFFER.Length < count) PARTICLE_BUFFER = new Particle[count];
        return PARTICLE_BUFFER;
    }

    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        var isPlaying = flags.Read();
        var isPaused = flags.Read();
        var isAlive = flags.Read();
        var state = isPlaying ? PlayState.Playing : isPaused ? PlayState.Paused : PlayState.Stopped;
        if (stateMode == ControlledParticleSystemStateMode.OnOff)
        {
            // Loading the scene starts its effects again, even one that had already ended when the game was saved. Such an effect must be
            // stopped, although its play state equals the saved one.
            var beganAnew = !isAlive && !particleSystem!.Loop && IsAlive;
            if (state == PlayState && !beganAnew) return;
            particleSystem!.Stop(withChildren: false, ParticleStop.StopAndClear);
            // Simulates the effect's whole duration at once. Otherwise, the effect would visibly start again after a save has been loaded.
            if (state != PlayState.Stopped && isAlive) Simulate(particleSystem.Duration, restart: true, fixedTimeStep: true);
            Enter(state, isAlive);
            return;
        }

        particleSystem!.Stop(withChildren: false, ParticleStop.StopAndClear);
        // Play starts a new run at time 0, so the saved values are applied afterwards.
        if (state != PlayState.Stopped && isAlive) particleSystem.Play(withChildren: false);
        if (isAlive)
        {
            Time = reader.ReadSingle();
            if (stateMode == ControlledParticleSystemStateMode.StoreParticles) ReadParticles(reader, particleSystem);
        }

        Enter(state, isAlive);
    }

    public override void GetState(IWriter writer)
    {
        var isAlive = IsAlive;
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(PlayState == PlayState.Playing);
            flags.Write(PlayState == PlayState.Paused);
            flags.Write(isAlive);
        }

        if (!isAlive || stateMode == ControlledParticleSystemStateMode.OnOff) return;
        writer.Write(Time);
        if (stateMode == ControlledParticleSystemStateMode.StoreParticles) WriteParticles(writer, particleSystem!);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNull(particleSystem);

    private void Enter(PlayState state, bool isAlive)
    {
        // A finished effect must not play again each time a save is loaded. On an inactive object, however, the effect hadn't started yet,
        // so it is played.
        if (state == PlayState.Playing && (isAlive || !particleSystem!.IsActiveAndEnabled)) particleSystem!.Play(withChildren: false);
        else if (state == PlayState.Paused) particleSystem!.Pause(withChildren: false);
        PlayState = state;
    }

    private void WriteParticles(IWriter writer, ParticleSystem system)
    {
        var particles = GetParticleBuffer(system.ParticleCount);
        var count = system.GetParticles(particles);
        if (system.MaxParticles < byte.MaxValue) writer.WriteByte(count);
        else if (system.MaxParticles < ushort.MaxValue) writer.WriteUInt16(count);
        else writer.Write(count);
        for (var i = 0; i < count; i++) storedParticleProperties.Write(writer, in particles[i]);
    }

    private void ReadParticles(IReader reader, ParticleSystem system)
    {
        var count = system.MaxParticles < byte.MaxValue ? reader.ReadByte() : system.MaxParticles < ushort.MaxValue
            ? reader.ReadUInt16() : reader.ReadInt32();
        if (count < 0 || count > system.MaxParticles)
        {
            EngineLog.Error(
                $"The save contains {count} particles for a particle system with a maximum of {system.MaxParticles}. "
                + "None of these particles are restored.", this);
            return;
        }

        var particles = GetParticleBuffer(count);
        var read = 0;
        for (; read < count && (storedParticleProperties == ParticleProperty.None || reader.HasMore()); read++)
            particles[read] = storedParticleProperties.Read(reader);
        if (read < count) EngineLog.Error(
            $"The save is damaged: it should contain {count} particles of this particle system, but contains {read}.", this);
        system.SetParticles(particles.AsSpan(0, read));
    }
}
