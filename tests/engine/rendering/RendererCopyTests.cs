/*
 * Checks what a copied object shares with its source and what it owns. One object with many
 * components is copied: assets such as mesh and material stay shared, while settings and lists are
 * duplicated. Copies of the assets themselves are then changed to show that their sources keep
 * their values.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class RendererCopyTests
{
    [Fact]
    public void Changing_a_copied_renderer_does_not_change_the_original()
    {
        using var game = new SteppedGame();
        var original = game.Build(() =>
        {
            var box = Stage.Box(Vector3.Zero, Vector3.One, Color.Red).Object;
            var system = box.Add<ParticleSystem>();
            system.StartLifetime = new ParticleNumber(1f, 2f);
            system.Shape = ParticleShape.Sphere(3f);
            system.Bursts.Add(new ParticleBurst(0.5f, 7f));
            box.Add<LineRenderer>().PointCount = 4;
            box.Add<Camera>().OrthographicSize = 9f;
            box.Add<Projector>().Far = 3f;
            return box;
        });
        var copy = original.Copy();
        Assert.Same(original.Get<MeshFilter>()!.SharedMesh, copy.Get<MeshFilter>()!.SharedMesh);
        Assert.Same(original.Get<MeshRenderer>()!.SharedMaterial, copy.Get<MeshRenderer>()!.SharedMaterial);
        var particles = copy.Get<ParticleSystem>()!;
        Assert.Equal(2f, particles.StartLifetime.max);
        Assert.Equal(3f, particles.Shape.radius);
        Assert.Equal(7f, Assert.Single(particles.Bursts).count.min);
        // With a shared list, a burst added to the copy would also appear in the original.
        Assert.NotSame(original.Get<ParticleSystem>()!.Bursts, particles.Bursts);
        Assert.Equal((4, 9f, 3f), (copy.Get<LineRenderer>()!.PointCount, copy.Get<Camera>()!.OrthographicSize, copy.Get<Projector>()!.Far));
        // The renderer comes with the particle system, as nothing above adds it, and copying must
        // not create a second one.
        Assert.Single(copy.ComponentList, component => component is ParticleRenderer);

        var asset = original.Get<MeshRenderer>()!.SharedMaterial!;
        var other = asset.Copy();
        other.Color = Color.Blue;
        Assert.Equal(Color.Red, asset.Color);
        Assert.Same(asset.Shader, other.Shader);

        var mesh = original.Get<MeshFilter>()!.SharedMesh!.Copy();
        mesh.SetVertices([Vector3.Zero]);
        // A cube has 6 faces with 4 vertices each.
        Assert.Equal(24, original.Get<MeshFilter>()!.SharedMesh!.VertexCount);
    }
}
