using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ControlledParticleSystemTests
{
    private const ParticleProperty Everything = (ParticleProperty)8191;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Saved_particles_continue_their_movement_after_loading(bool sceneIsReloaded)
    {
        using var game = new SteppedGame();
        var fire = game.Build(() => MakeFire(ControlledParticleSystemStateMode.StoreParticles));
        game.Step(0.7);
        var saved = SavedState.Of(fire);
        var before = Look(fire);
        Assert.InRange(before.Length, 10, 20);
        game.Step(0.2);
        var unbroken = Look(fire);

        if (sceneIsReloaded) fire = game.Build(() => MakeFire(ControlledParticleSystemStateMode.StoreParticles));
        game.Step(0.1);
        saved.LoadInto(fire);
        Assert.Equal(before, Look(fire));
        Assert.Equal(PlayState.Playing, fire.PlayState);
        Assert.Equal(0.7f, fire.Time, 0.02f);
        game.Step(0.2);
        var after = Look(fire);
        // Particles that existed at the time of the save continue on their paths. The number of new ones may vary slightly.
        Assert.Equal(unbroken.Take(before.Length), after.Take(before.Length));
        Assert.InRange(after.Length, unbroken.Length - 1, unbroken.Length + 1);
    }

    [Theory]
    [InlineData(ControlledParticleSystemStateMode.OnOff)]
    [InlineData(ControlledParticleSystemStateMode.SimulateTime)]
    [InlineData(ControlledParticleSystemStateMode.StoreParticles)]
    public void Stopped_particle_system_stays_stopped_after_loading(ControlledParticleSystemStateMode mode)
    {
        using var game = new SteppedGame();
        var fire = game.Build(() => MakeFire(mode));
        game.Step(0.5);
        fire.Stop();
        fire.Clear();
        var saved = SavedState.Of(fire);
        fire = game.Build(() => MakeFire(mode));
        game.Step(0.5);
        Assert.True(fire.IsAlive);
        saved.LoadInto(fire);
        game.Step(0.5);
        Assert.False(fire.IsAlive);
        Assert.Equal(PlayState.Stopped, fire.PlayState);
    }

    [Theory]
    [InlineData(ControlledParticleSystemStateMode.OnOff, false)]
    [InlineData(ControlledParticleSystemStateMode.SimulateTime, false)]
    [InlineData(ControlledParticleSystemStateMode.StoreParticles, false)]
    [InlineData(ControlledParticleSystemStateMode.OnOff, true)]
    [InlineData(ControlledParticleSystemStateMode.SimulateTime, true)]
    [InlineData(ControlledParticleSystemStateMode.StoreParticles, true)]
    public void Finished_particle_burst_does_not_start_again_after_loading(ControlledParticleSystemStateMode mode, bool beginsWithItsScene)
    {
        using var game = new SteppedGame();
        var blast = game.Build(() => MakeBlast(mode, beginsWithItsScene));
        blast.Play();
        game.Step(0.1);
        Assert.True(blast.IsAlive);
        game.Step(2.0);
        var saved = SavedState.Of(blast);
        blast = game.Build(() => MakeBlast(mode, beginsWithItsScene));
        saved.LoadInto(blast);
        game.Step(0.1);
        Assert.False(blast.IsAlive);
        blast.Play();
        Assert.True(blast.IsAlive);
    }

    [Fact]
    public void Particle_systems_with_the_same_seed_create_the_same_particles()
    {
        Assert.Equal(Burn(), Burn());

        static (Vector3, Vector3, uint, Color32)[] Burn()
        {
            using var game = new SteppedGame();
            var fire = game.Build(static () => MakeFire(ControlledParticleSystemStateMode.OnOff));
            game.Step(0.5);
            return Look(fire);
        }
    }

    [Fact]
    public void Paused_particles_are_restored_and_stay_paused_after_loading()
    {
        using var game = new SteppedGame();
        var fire = game.Build(() => MakeFire(ControlledParticleSystemStateMode.OnOff));
        game.Step(0.5);
        fire.Pause();
        var saved = SavedState.Of(fire);
        fire = game.Build(() => MakeFire(ControlledParticleSystemStateMode.OnOff));
        saved.LoadInto(fire);
        var count = fire.particleSystem!.ParticleCount;
        Assert.True(count > 10);
        game.Step(0.5);
        Assert.Equal(count, fire.particleSystem.ParticleCount);
        fire.Play();
        Assert.True(fire.particleSystem.IsPlaying);
    }

    [Theory]
    [InlineData(254, 6)]
    [InlineData(255, 7)]
    [InlineData(65535, 9)]
    public void Saved_particle_count_uses_as_few_bytes_as_possible(int most, int bytes)
    {
        using var game = new SteppedGame();
        var fire = game.Build(() => MakeFire(ControlledParticleSystemStateMode.StoreParticles));
        fire.particleSystem!.MaxParticles = most;
        fire.storedParticleProperties = ParticleProperty.None;
        Assert.Equal(6 + 9 + bytes, SavedState.Of(fire).Bytes.Length);
    }

    [Fact]
    public void Saved_particle_count_above_the_maximum_is_rejected()
    {
        using var game = new SteppedGame();
        var fire = game.Build(() => MakeFire(ControlledParticleSystemStateMode.StoreParticles));
        fire.particleSystem!.MaxParticles = 100_000;
        SavedState.Write(writer =>
        {
            writer.Write((byte)5);
            writer.Write(0.5f);
            writer.Write(int.MaxValue);
        }).LoadInto(fire);
        Assert.Equal(0, fire.particleSystem.ParticleCount);
        Assert.Single(game.Log, entry => entry.Level == LogLevel.Error);
    }

    private static (Vector3, Vector3, uint, Color32)[] Look(ControlledParticleSystem fire)
    {
        var particles = new Particle[fire.particleSystem!.ParticleCount];
        fire.particleSystem.GetParticles(particles);
        return [.. particles.Select(particle => (particle.Position, particle.Rotation3D, particle.RandomSeed, particle.StartColor))];
    }

    private static ControlledParticleSystem MakeBlast(ControlledParticleSystemStateMode mode, bool beginsWithItsScene)
    {
        var blast = MakeFire(mode);
        (blast.particleSystem!.PlayOnCreation, blast.particleSystem.Loop) = (beginsWithItsScene, false);
        blast.particleSystem.Duration = 0.5f;
        blast.particleSystem.StartLifetime = 1f;
        return blast;
    }

    private static ControlledParticleSystem MakeFire(ControlledParticleSystemStateMode mode)
    {
        var fire = new SceneObject("Fire").Add<ControlledParticleSystem>();
        fire.particleSystem = fire.Object.Add<ParticleSystem>();
        fire.particleSystem.EmissionRate = 20f;
        fire.particleSystem.AngularVelocity = 90f;
        fire.stateMode = mode;
        fire.storedParticleProperties = Everything;
        return fire;
    }
}
