/*
 * Tests when particle systems play, stop, repeat and clear themselves, and how their particles
 * meet sub-emitters, triggers and colliders. The tests build systems with Puff, adjust them, and
 * advance them either with the game's time or directly with Simulate. They then check the counts
 * or copy the particles into arrays to inspect them. Listener and Asker record what the engine
 * tells components along the way.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ParticleTests
{
    [Fact]
    public void Particle_system_plays_until_its_last_particle_disappears()
    {
        using var game = new SteppedGame();
        var system = game.Build(() => Puff(10, 1f));
        Assert.False(system.IsPlaying);

        // The second round shows that a system which has run out can be played again.
        for (var round = 0; round < 2; round++)
        {
            system.Play();
            Assert.True(system.IsPlaying);
            // The duration of 0.2 s is over by now, but the particles live for 1 s, so all ten
            // remain.
            game.Step(0.5);
            Assert.Equal(10, system.ParticleCount);
            system.Stop();
            // Stop only ends the emission. The system counts as playing until its last particle is
            // gone, here after 1.1 s in total.
            Assert.True(system.IsPlaying);
            Assert.False(system.IsEmitting);
            game.Step(0.6);
            Assert.Equal(0, system.ParticleCount);
            Assert.False(system.IsPlaying);
            Assert.False(system.IsAlive());
        }
    }

    [Fact]
    public void Deactivating_a_particle_system_removes_its_particles()
    {
        using var game = new SteppedGame();
        var asker = game.Build(() =>
        {
            var holder = new SceneObject("Holder");
            // Keeps the callbacks from running until both components are in place. The activation
            // below then triggers them.
            holder.SetActive(false);
            // Added before the particle system, so that it reads the state before the system's own callbacks have run.
            var first = holder.Add<Asker>();
            var system = holder.Add<ParticleSystem>();
            system.EmissionRate = 100f;
            return first;
        });
        var system = asker.Get<ParticleSystem>()!;
        asker.Object.SetActive(true);
        Assert.True(asker.WasPlaying);
        game.Step(0.2);
        // 100 particles per second for 0.2 s make about 20. The margin allows for the rounding to
        // frames.
        Assert.InRange(system.ParticleCount, 15, 25);

        asker.Object.SetActive(false);
        // Deactivation clears the particles at once, without a frame in between.
        Assert.Equal(0, system.ParticleCount);
        Assert.False(system.IsPlaying);
        asker.Object.SetActive(true);
        Assert.True(system.IsPlaying);

        asker.Object.SetActive(false);
        system.PlayOnCreation = false;
        // A call to Play on an inactive object is remembered: it does not play yet, but it starts
        // on activation even though PlayOnCreation is off.
        system.Play();
        Assert.False(system.IsPlaying);
        asker.Object.SetActive(true);
        Assert.True(system.IsPlaying);
    }

    [Fact]
    public void Particle_system_with_the_same_random_seed_repeats_its_particles_exactly()
    {
        using var game = new SteppedGame();
        var system = game.Build(() => Puff(20, 3f));
        system.RandomSeed = 1;
        // Puff's duration of 0.2 s would end the emission long before the 1.3 s simulated below.
        system.Duration = 5f;
        system.EmissionRate = 30f;
        system.StartLifetime = new ParticleNumber(0.5f, 2f);
        // A full run emits 20 + 5 × 30 = 170 particles, so 200 places are enough. Unused places
        // keep their default value and compare as equal.
        var first = new Particle[200];
        var second = new Particle[200];

        system.Simulate(1.3f);
        var count = system.GetParticles(first);
        // Simulate leaves the system paused, so game time must not change its particles.
        game.Step(0.5);
        Assert.Equal(count, system.ParticleCount);
        // Simulate starts from zero again. If it continued from 1.3 s, the particles would differ
        // from the first set.
        system.Simulate(1.3f);
        Assert.Equal(count, system.GetParticles(second));

        Assert.Equal(first, second);
        Assert.True(count > 30);
        Assert.Equal(count, first.Take(count).Select(particle => particle.RandomSeed).Distinct().Count());
        Assert.False(system.IsPlaying);
        system.Play();
        game.Step(0.1);
        // Play continues from the simulated 1.3 s and does not start over.
        Assert.Equal(1.4f, system.Time, 2);

        // The system has been simulated beyond its end, so Play must start it again.
        system.Simulate(20f);
        // Emission ends after 5 s and a particle lives for 2 s at most, so nothing is left after 7
        // s.
        Assert.False(system.IsAlive());
        system.Play();
        Assert.True(system.IsPlaying);
    }

    [Fact]
    public void Emitted_particle_has_the_given_position_and_speed()
    {
        using var game = new SteppedGame();
        var system = game.Build(() => Puff(0, 2f));
        // Emit works without Play. The lifetime is not given here, so it comes from the system's 2
        // s.
        system.Emit(new ParticleEmission { Position = new Vector3(1f, 2f, 3f), Velocity = Vector3.Up, StartSize = 4f });
        game.Step(1.0);
        var particles = new Particle[5];
        Assert.Equal(1, system.GetParticles(particles));
        // One second at a speed of 1 upwards raises y from 2 to 3 and leaves 1 s of the lifetime.
        Assert.True(Vector3.Distance(new Vector3(1f, 3f, 3f), particles[0].Position) < 1e-3f);
        Assert.Equal(4f, particles[0].StartSize);
        Assert.Equal(1f, particles[0].RemainingLifetime, 3);

        // The assignment copies the values, so the shorter lifetime below affects only the second
        // particle.
        particles[1] = particles[0];
        particles[1].RemainingLifetime = 0.1f;
        // Replaces the system's particles with these two. After another 0.2 s the one with 0.1 s
        // left is gone, and the other still has 0.8 s.
        system.SetParticles(particles.AsSpan(0, 2));
        Assert.Equal(2, system.ParticleCount);
        game.Step(0.2);
        Assert.Equal(1, system.ParticleCount);
    }

    [Fact]
    public void Sub_emitter_creates_particles_where_a_parent_particle_disappears()
    {
        using var game = new SteppedGame();
        // The drop dies after 0.5 s, while the splash particles live for 5 s and can still be
        // counted afterwards.
        var (drops, splash) = game.Build(() => (Puff(1, 0.5f), Puff(0, 5f)));
        drops.Object.Transform.Position = new Vector3(5f, 0f, 0f);
        drops.Space = ParticleSpace.World;
        drops.Shape = ParticleShape.Point;
        // Without speed the drop dies exactly where it started, at x = 5.
        drops.StartSpeed = 0f;
        splash.Shape = ParticleShape.Point;
        drops.SubEmitters.Add(new ParticleSubEmitter(splash, ParticleMoment.Death, 3));
        drops.Play();
        game.Step(0.6);
        Assert.Equal(3, splash.ParticleCount);
        var landed = new Particle[3];
        splash.GetParticles(landed);
        // The splash system itself stands at the origin, so a value of 5 can only come from the
        // place where the drop died.
        Assert.Equal(5f, landed[0].Position.x, 3);
    }

    [Fact]
    public void Simulating_a_particle_system_also_simulates_its_sub_emitters()
    {
        using var game = new SteppedGame();
        var (rain, splash) = game.Build(() =>
        {
            var rain = Puff(0, 0.2f);
            // Without the loop, emission would end after Puff's 0.2 s.
            rain.Loop = true;
            rain.EmissionRate = 100f;
            var splash = Puff(0, 0.5f);
            splash.Transform.SetParent(rain.Transform);
            rain.SubEmitters.Add(new ParticleSubEmitter(splash, ParticleMoment.Death));
            return (rain, splash);
        });
        rain.Simulate(2f);
        // About 100 drops die per second and each leaves a particle that lives for 0.5 s, so about
        // 50 exist at a time.
        Assert.InRange(splash.ParticleCount, 40, 60);
        rain.SubEmittersEnabled = false;
        rain.Simulate(2f);
        Assert.Equal(0, splash.ParticleCount);
    }

    [Fact]
    public void Copied_particle_system_emits_no_particles_at_its_original_position()
    {
        using var game = new SteppedGame();
        var template = game.Build(() => Puff(0, 1f));
        template.PlayOnCreation = true;
        // A high rate gives enough particles within only three frames.
        template.EmissionRate = 600f;
        // Particles in world space do not follow the system. One emitted before the move below
        // would stay near x = 0 and be found.
        template.Space = ParticleSpace.World;
        template.Shape = ParticleShape.Sphere(0.01f);
        template.StartSpeed = 0f;
        var copy = template.Object.Copy().Get<ParticleSystem>()!;
        copy.Transform.Position = new Vector3(50f, 0f, 0f);
        game.StepFrames(3);
        var particles = new Particle[copy.ParticleCount];
        copy.GetParticles(particles);
        Assert.NotEmpty(particles);
        Assert.All(particles, static particle => Assert.InRange(particle.Position.x, 49f, 51f));
    }

    [Fact]
    public void New_particles_never_reuse_the_random_seeds_of_restored_particles()
    {
        using var game = new SteppedGame();
        var system = game.Build(() => Puff(0, 9f));
        system.RandomSeed = 7;
        system.Emit(20);
        var saved = new Particle[20];
        system.GetParticles(saved);
        system.Clear();
        // Starts a new run with the same fixed seed. If its numbers simply began again, the next
        // 20 particles would get the seeds of the saved ones.
        system.Play();
        system.SetParticles(saved);
        system.Emit(20);
        var all = new Particle[40];
        // Puff's burst is empty here, so Play adds nothing to the 20 restored and 20 new
        // particles.
        Assert.Equal(40, system.GetParticles(all));
        Assert.Equal(40, all.Select(static particle => particle.RandomSeed).Distinct().Count());
    }

    [Fact]
    public void Starting_a_particle_system_also_starts_its_children()
    {
        using var game = new SteppedGame();
        var (parent, child) = game.Build(() =>
        {
            ParticleSystem above = Puff(5, 1f), below = Puff(5, 1f);
            below.Transform.SetParent(above.Transform);
            return (above, below);
        });
        parent.Play(withChildren: false);
        Assert.False(child.IsPlaying);
        parent.Play();
        game.StepFrames(2);
        // With time stopped, five seconds pass without ageing the particles, which otherwise live
        // for 1 s. Both bursts of five must still be there.
        Time.Scale = 0f;
        game.Step(5.0);
        Assert.Equal(10, parent.ParticleCount + child.ParticleCount);
        parent.Stop(true, ParticleStop.StopAndClear);
        Assert.Equal(0, parent.ParticleCount + child.ParticleCount);
    }

    [Fact]
    public void Particles_bounce_off_the_floor()
    {
        using var game = new SteppedGame();
        var (rain, floor, watched) = game.Build(() =>
        {
            var ground = new SceneObject("Floor");
            ground.Add<BoxCollider>().Size = new Vector3(10f, 1f, 10f);
            var zone = new SceneObject("Zone").Add<BoxCollider>();
            zone.IsTrigger = true;
            // Lies in the path of the fall, between the rain at height 4 and the floor.
            zone.Transform.Position = new Vector3(0f, 2f, 0f);
            return (Puff(1, 3f), ground.Add<Listener>(), zone);
        });
        rain.Transform.Position = new Vector3(0f, 4f, 0f);
        rain.Shape = ParticleShape.Point;
        rain.StartSpeed = 0f;
        rain.Gravity = 1f;
        rain.CollisionLayers = 1;
        rain.Triggers.Add(watched);
        var above = rain.Object.Add<Listener>();
        rain.Play();
        game.Step(2.5);
        // Each hit is reported to the floor and to the particle system's own object, so both
        // counts must agree.
        Assert.Equal(floor.Hits, above.Hits);
        Assert.InRange(floor.Hits, 1, 6);
        Assert.True(above.Touches > 0);
        var drop = new Particle[1];
        rain.GetParticles(drop);
        // The particle's position is relative to its system and has to be converted. The floor's
        // surface is at 0.5, and the lower bound leaves a little room for sinking in.
        Assert.InRange(rain.Transform.TransformPoint(drop[0].Position).y, 0.4f, 2f);

        // A collision callback may stop the system and its children, even during Simulate.
        floor.StopsWhatHits = true;
        // Simulate starts the drop again from above, so the floor's handler calls Stop while the
        // simulation is still running.
        rain.Simulate(2.5f);
        Assert.False(rain.IsEmitting);
    }

    private static ParticleSystem Puff(int count, float lifetime)
    {
        var holder = new SceneObject("Puff");
        // The system is set up while inactive. Otherwise it would start with its default settings
        // before PlayOnCreation is turned off.
        holder.SetActive(false);
        var system = holder.Add<ParticleSystem>();
        system.PlayOnCreation = false;
        system.Loop = false;
        system.Duration = 0.2f;
        system.EmissionRate = 0f;
        system.StartLifetime = lifetime;
        // The burst at time zero is the only source of particles, as the rate is zero. This makes
        // the counts in the tests exact.
        system.Bursts = new List<ParticleBurst> { new(0f, count) };
        holder.SetActive(true);
        return system;
    }

    private sealed class Listener : Component
    {
        public int Hits { get; private set; }
        public int Touches { get; private set; }
        public bool StopsWhatHits { get; set; }

        protected internal override void OnParticleCollision(SceneObject other)
        {
            Hits++;
            // The argument is the other side of the hit. For the floor this is the object with the
            // particle system, so the flag only suits a listener on the collider.
            if (StopsWhatHits) other.Get<ParticleSystem>()!.Stop();
        }

        protected internal override void OnParticleTrigger() => Touches++;
    }

    private sealed class Asker : Component
    {
        public bool WasPlaying { get; private set; }

        protected internal override void OnCreated() => WasPlaying = Get<ParticleSystem>()!.IsPlaying;
    }
}
