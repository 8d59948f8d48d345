/*
 * Keeps the living particles in the first entries of one array, whose order isn't stable, since a
 * death moves the last particle into the gap. Advance ages and moves them, then adds what the
 * bursts and the emission rate produce in that time, which requires an earlier Start. Emission
 * over time and Emit both go through Add, which refuses particles above the system's maximum and
 * seeds the random properties with the particle's own seed. Births, collisions and deaths are
 * passed on to the sub-emitters.
 */
using System;

namespace Engine;

/// <summary>Simulates the particles of a system: their emission, movement and end.</summary>
internal sealed class ParticleSimulation(ParticleSystem system)
{
    /// <summary>
    /// Maximum number of particles in a run. Each run uses a range of this many seeds, so a seed outside the range belongs to another run.
    /// </summary>
    private const uint MostBorn = 1u << 24;

    private static readonly Vector3 Gravity = new(0f, -9.81f);

    private readonly RandomSource random = new(0);
    private Particle[] particles = [];
    private int count;
    private uint seed, born;
    /// <summary>
    /// Fraction of a particle left over for the next step. At 10 per second and steps of 0.04
    /// seconds, it reaches 0.4, 0.8 and 1.2, so the third step emits one particle and keeps 0.2.
    /// </summary>
    private float owed;
    private Vector3 lastPlace;
    private bool hasLastPlace;

    public int Count => count;
    public ReadOnlySpan<Particle> Living => particles.AsSpan(0, count);
    public float Time { get; set; }
    public bool IsEmitting { get; private set; }

    /// <summary>Starts a new run. Existing particles continue to live.</summary>
    public void Start()
    {
        // While particles live, the seed and the numbering continue, so that new particles don't
        // repeat the seeds of living ones.
        if (count == 0)
        {
            seed = ChooseSeed();
            born = 0;
        }

        Time = owed = 0f;
        IsEmitting = true;
        // The system's position before the first step is ignored, because a copied object may still be moved to its final position in the
        // same frame.
        hasLastPlace = false;
    }

    public void Stop() => IsEmitting = false;
    public void Clear() => count = 0;

    public void Advance(float delta)
    {
        // Existing particles move first, because Add already moves new ones for their part of the
        // step.
        Move(delta);
        var place = system.Transform.Position;
        if (!hasLastPlace) lastPlace = place;
        if (IsEmitting) EmitOver(delta);
        (lastPlace, hasLastPlace) = (place, true);
    }

    public void Emit(in ParticleEmission values, int number)
    {
        if (count == 0 && born == 0 && seed == 0) seed = ChooseSeed();
        for (var i = 0; i < number; i++)
            if (!Add(in values, 0f, system.Transform.Position)) return;
    }

    /// <summary>
    /// Takes over all values, even beyond MaxParticles; Add then refuses new particles until enough
    /// have died. A particle's number in the run is its unscrambled seed minus the run's seed: with
    /// 105 and 100 it is 5, so born becomes at least 6. The unsigned subtraction also works if the
    /// run's range wraps around.
    /// </summary>
    public void Replace(ReadOnlySpan<Particle> values)
    {
        Reserve(values.Length);
        values.CopyTo(particles);
        count = values.Length;
        if (seed == 0) seed = ChooseSeed();
        // The given particles can have seeds from the current run, which must not be used again for new particles.
        foreach (ref readonly var particle in values)
            if (Unscramble(particle.RandomSeed) - seed is < MostBorn and var place) born = Math.Max(born, place + 1);
    }

    private uint ChooseSeed() => system.RandomSeed != 0 ? system.RandomSeed : Scramble(SharedRandom.TakeSeed());

    private void Move(float delta)
    {
        var gravity = Gravity;
        if (system.Space == ParticleSpace.Local) gravity = system.Transform.InverseTransformVector(gravity);
        var pull = system.Gravity;
        var falls = pull.min != 0f || pull.max != 0f;
        var run = system.Duration > 0f ? Time / system.Duration : 0f;
        var collides = system.CollisionLayers != 0;
        var watches = system.Triggers.Count > 0;
        var touches = false;
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.RemainingLifetime -= delta;
            if (particle.RemainingLifetime <= 0f)
            {
                // Saved because the last living particle overwrites this entry. Stepping back with
                // i makes the loop process that particle next instead of skipping it.
                var end = particle.Position;
                particle = particles[--count];
                i--;
                TellSubEmitters(ParticleMoment.Death, end);
                continue;
            }

            // The velocity changes before the position, so the movement includes this step's
            // gravity. Share is constant for a particle, which keeps its place within the gravity
            // range.
            if (falls) particle.Velocity += gravity * (pull.Evaluate(run, Share(particle.RandomSeed, 0)) * delta);
            var from = particle.Position;
            particle.Position = from + particle.Velocity * delta;
            particle.Rotation3D += particle.AngularVelocity3D * delta;
            if (collides && ParticleContacts.Touch(system, ref particle, from))
                TellSubEmitters(ParticleMoment.Collision, particle.Position);
            // One particle inside is enough, so TellTrigger runs at most once per step, after the
            // loop.
            if (watches && !touches) touches = ParticleContacts.IsInTrigger(system, particle.Position);
        }

        if (touches) ParticleContacts.TellTrigger(system);
    }

    private void EmitOver(float delta)
    {
        var start = Time;
        Time += delta;
        var duration = Math.Max(system.Duration, 1e-4f);
        if (system.EmissionEnabled) EmitBursts(start, Time);
        // With a duration of 5, a step from 4.9 to 5.2 emits for only 0.1 seconds.
        if (Time >= duration && !system.Loop)
        {
            // If the run ends during this step, particles are emitted only up to its end.
            delta = Math.Max(0f, delta - (Time - duration));
            IsEmitting = false;
        }

        if (system.EmissionEnabled && delta > 0f)
        {
            owed += system.EmissionRate.Evaluate(Math.Min(start / duration, 1f), 1f) * delta;
            // Limited, so that an extreme or infinite emission rate only fills the system up to its maximum.
            var number = (int)Math.Min(owed, system.MaxParticles);
            // Whole particles above the maximum are dropped, not emitted later. An infinite or NaN
            // value would never recover, so it becomes 0.
            owed = float.IsFinite(owed) ? owed % 1f : 0f;
            var place = system.Transform.Position;
            for (var i = 0; i < number; i++)
            {
                // Distributed over the step's duration and the object's movement, because particles would otherwise form clusters at low
                // frame rates.
                var when = (i + 1f) / number;
                // With four particles, when is 0.25, 0.5, 0.75 and 1: the first has already lived
                // for three quarters of the step, and the last starts at the current position with
                // age 0.
                if (!Add(default, delta * (1f - when), Vector3.LerpUnclamped(lastPlace, place, when))) break;
            }
        }

        if (!system.Loop || Time < duration) return;
        // After 5.2 of 5 seconds, the next run continues at 0.2. Its bursts before that time are
        // emitted now, because the next step begins after them.
        Time %= duration;
        if (system.EmissionEnabled) EmitBursts(0f, Time);
    }

    private void EmitBursts(float from, float to)
    {
        var bursts = system.Bursts;
        for (var i = 0; i < bursts.Count; i++)
        {
            var burst = bursts[i];
            // The start is included but not the end, so a burst on the boundary between two steps
            // is emitted only once.
            if (burst.time < from || burst.time >= to || burst.time > system.Duration) continue;
            var number = (int)MathF.Round(burst.count.Evaluate(0f, Share(seed + (uint)i, 1)));
            for (var k = 0; k < number; k++)
                if (!Add(default, 0f, system.Transform.Position)) return;
        }
    }

    private bool Add(in ParticleEmission values, float age, Vector3 place)
    {
        if (count >= system.MaxParticles) return false;
        Reserve(count + 1);
        // Scramble is reversible, so different numbers result in different seeds.
        var own = values.RandomSeed ?? Scramble(seed + born);
        born++;
        // The draws below follow a fixed sequence, so reordering them changes how particles with a
        // given seed look.
        random.Seed((int)own);
        var run = system.Duration > 0f ? Math.Min(Time / system.Duration, 1f) : 0f;
        system.Shape.Pick(random, out var position, out var direction);
        var speed = system.StartSpeed.Evaluate(run, random.Value);
        var velocity = direction * speed;
        // Only world space uses place; local positions stay relative to the object. A position
        // given in values isn't converted, so it must already be in the system's space.
        if (system.Space == ParticleSpace.World)
        {
            position = place + system.Transform.TransformVector(position);
            velocity = system.Transform.TransformDirection(velocity);
        }

        var lifetime = values.StartLifetime ?? system.StartLifetime.Evaluate(run, random.Value);
        var size = system.StartSize.Evaluate(run, random.Value);
        var rotation = system.StartRotation.Evaluate(run, random.Value);
        var turn = system.AngularVelocity.Evaluate(run, random.Value);
        var color = system.StartColor.Evaluate(run, random.Value);
        ref var particle = ref particles[count];
        particle = new Particle
        {
            RandomSeed = own,
            Velocity = values.Velocity ?? velocity,
            StartLifetime = lifetime,
            RemainingLifetime = lifetime - age,
            StartSize3D = values.StartSize3D ?? new Vector3(size, size, size),
            Rotation3D = values.Rotation3D ?? new Vector3(0f, 0f, rotation),
            AngularVelocity3D = values.AngularVelocity3D ?? new Vector3(0f, 0f, turn),
            AxisOfRotation = values.AxisOfRotation ?? Vector3.Up,
            StartColor = values.StartColor ?? color,
        };
        particle.Position = (values.Position ?? position) + particle.Velocity * age;
        // A particle that is already over isn't counted, so its entry is reused and no event is
        // sent. Returning true lets the caller continue, as false means that the system is full.
        if (particle.RemainingLifetime <= 0f) return true;
        count++;
        TellSubEmitters(ParticleMoment.Birth, particle.Position);
        return true;
    }

    private void TellSubEmitters(ParticleMoment moment, Vector3 place)
    {
        if (!system.SubEmittersEnabled) return;
        var emitters = system.SubEmitters;
        for (var i = 0; i < emitters.Count; i++)
        {
            var emitter = emitters[i];
            // A system that names itself is skipped, since each birth would otherwise cause
            // further births in it.
            if (emitter.moment != moment || !emitter.system.Exists() || ReferenceEquals(emitter.system, system)) continue;
            var world = system.Space == ParticleSpace.World ? place : system.Transform.TransformPoint(place);
            var position = emitter.system.Space == ParticleSpace.World ? world : emitter.system.Transform.InverseTransformPoint(world);
            emitter.system.Emit(new ParticleEmission { Position = position }, emitter.count);
        }
    }

    private void Reserve(int number)
    {
        // Doubles the capacity up to MaxParticles, but never below the requested number: from 16
        // entries, a request for 17 leads to 32 if the maximum allows it.
        if (number > particles.Length)
            Array.Resize(ref particles, Math.Max(number, Math.Min(Math.Max(particles.Length * 2, 16), system.MaxParticles)));
    }

    /// <summary>Returns a random number from 0 to 1 that is constant for a particle and purpose.</summary>
    internal static float Share(uint seed, uint purpose) => (Scramble(seed + purpose * 0x9E3779B9u) >> 8) / (float)0xFFFFFF;

    /// <summary>Returns a pseudorandom number, which is different for each input.</summary>
    private static uint Scramble(uint value)
    {
        value = (value ^ (value >> 16)) * 0x7FEB352Du;
        value = (value ^ (value >> 15)) * 0x846CA68Bu;
        return value ^ (value >> 16);
    }

    /// <summary>
    /// Undoes the steps of Scramble in reverse order, so both methods must be changed together.
    /// </summary>
    private static uint Unscramble(uint value)
    {
        value = (value ^ (value >> 16)) * 0x43021123u;
        // Undoing a shift by 15 needs a second term, because 30 is still less than 32 bits. For a
        // shift by 16, that term would be zero.
        value = (value ^ (value >> 15) ^ (value >> 30)) * 0x1D69E2A5u;
        return value ^ (value >> 16);
    }
}
