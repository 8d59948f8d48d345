/*
 * Checks where and when SpawnParticlesOnShape places particles: at once over a whole shape,
 * gradually as a growing ring, only where the surroundings allow it, and repeatedly until stopped.
 * Make sets up a particle system that emits nothing by itself, and Places reads the positions
 * back, so the counts reflect the spawner's work alone.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.Particles;
using Vimbrel.Tests.Kit;
using Xunit;
using Shape = QuenbyCore.Particles.SpawnParticlesOnShape.Shape;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ParticleShapeTests
{
    /// <summary>
    /// At one particle per unit a line of length 10 holds 11, or 6 when it starts at 5, and the
    /// rectangle has 11 rows of 5 across its width of 4. Circle rings at radius 1 and 2 measure
    /// 6.28 and 12.57 around, giving 6 and 12; the outer radius of 3 gets none. The cone's arcs of
    /// 1.57 and 3.14 give 2 and 4, as both edges count.
    /// </summary>
    [Theory]
    [InlineData(Shape.Line, 0f, 11)]
    [InlineData(Shape.Line, 5f, 6)]
    [InlineData(Shape.Line, 0f, 1, 0.05f)]
    [InlineData(Shape.Rectangle, 0f, 55)]
    [InlineData(Shape.Circle, 0f, 1 + 6 + 12)]
    [InlineData(Shape.Circle, 2f, 12)]
    [InlineData(Shape.Circle, 0f, 1, 0.1f)]
    [InlineData(Shape.Cone, 0f, 1 + 2 + 4)]
    public void Particles_can_fill_a_whole_shape_in_one_frame(Shape shape, float start, int expected, float density = 1f)
    {
        using var game = new SteppedGame();
        var ring = game.Build(() => Make(shape));
        ring.spawnInstant = true;
        ring.startLength = ring.startRadius = start;
        ring.particlesPerUnit = density;
        ring.Play();
        var places = Places(ring);
        Assert.Equal(expected, places.Length);
        Assert.All(places, place => Assert.InRange((place - ring.Transform.Position).Length, 0f, 11f));
    }

    [Fact]
    public void Particle_ring_grows_to_its_full_radius_in_one_second()
    {
        using var game = new SteppedGame();
        var ring = game.Build(() => Make(Shape.Circle));
        ring.radius = 10f;
        ring.Play();
        game.Step(0.5);
        var halfway = Places(ring).Max(place => (place - ring.Transform.Position).Length);
        Assert.InRange(halfway, 4f, 6f);
        game.Step(0.6);
        // The last ring lies one unit inside the radius of 10, and after 1.1 seconds in total the
        // growth is over.
        Assert.Equal(9f, Places(ring).Max(place => (place - ring.Transform.Position).Length), 1e-3f);
    }

    [Fact]
    public void Particles_do_not_appear_behind_a_wall()
    {
        using var game = new SteppedGame();
        var line = game.Build(() =>
        {
            var floor = new SceneObject("Floor").Add<BoxCollider>();
            floor.Size = new Vector3(20f, 1f, 10f);
            var wall = new SceneObject("Wall").Add<BoxCollider>();
            wall.Transform.Position = new Vector3(0f, 3f, 3.5f);
            wall.Size = new Vector3(20f, 4f, 0.2f);
            return Make(Shape.Line);
        });
        line.spawnInstant = true;
        line.collisionMask = -1;
        line.checkForSurface = true;
        line.Play();
        // The floor reaches to z = 5, so the points from 0 to 5 have ground below them. The wall
        // stands at 3.5, and with the collision check on only 0 to 3 remain.
        Assert.Equal(6, Places(line).Length);
        line.shapedParticleSystem!.Clear();
        line.checkCollision = true;
        line.Play();
        Assert.Equal(4, Places(line).Length);
    }

    [Fact]
    public void Repeating_particle_effect_creates_no_more_particles_after_it_is_stopped()
    {
        using var game = new SteppedGame();
        var line = game.Build(() => Make(Shape.Line));
        (line.spawnInstant, line.loop, line.loopTime) = (true, true, 0.5f);
        line.Play();
        // The second Play must replace the first loop. After Clear, one repeat at 0.5 seconds
        // brings 11 particles; two loops would bring 22.
        line.Play();
        line.shapedParticleSystem!.Clear();
        game.Step(0.6);
        Assert.Equal(11, Places(line).Length);
        line.Stop();
        game.Step(2.0);
        Assert.Equal(11, Places(line).Length);
    }

    /// <summary>
    /// Zero speed and world space keep particles where they were spawned, and a lifetime of 100
    /// seconds keeps them from expiring between two counts.
    /// </summary>
    private static SpawnParticlesOnShape Make(Shape shape)
    {
        var spawner = new SceneObject("Shockwave").Add<SpawnParticlesOnShape>();
        spawner.Transform.Position = new Vector3(0f, 2f, 0f);
        spawner.shape = shape;
        (spawner.width, spawner.radius, spawner.angle) = (4f, 3f, 90f);
        var system = spawner.shapedParticleSystem = spawner.Object.Add<ParticleSystem>();
        system.Space = ParticleSpace.World;
        system.EmissionEnabled = system.PlayOnCreation = false;
        system.StartSpeed = 0f;
        system.StartLifetime = 100f;
        return spawner;
    }

    private static Vector3[] Places(SpawnParticlesOnShape spawner)
    {
        var particles = new Particle[spawner.shapedParticleSystem!.ParticleCount];
        spawner.shapedParticleSystem.GetParticles(particles);
        return Array.ConvertAll(particles, static particle => particle.Position);
    }
}
