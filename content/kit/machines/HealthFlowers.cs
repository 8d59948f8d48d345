using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Adds a rotating ring of blossoms. Each hit bursts one of them, which releases a heart.</summary>
public static class HealthFlowers
{
    private const float Height = 0.75f, Radius = 0.62f;

    /// <summary>
    /// Templates of a blossom: one with a stalk for flowers with a ring of blossoms, and one without for flowers with a single blossom
    /// directly on the stem.
    /// </summary>
    private static Transform? blossom, single;

    static HealthFlowers() => CleanStart.Register(static () => blossom = single = null);

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("machines");
        blossom = bundle.AddTemplate("Machines/Health blossom", static () => MakeBlossom(hasStalk: true)).Transform;
        single = bundle.AddTemplate("Machines/Single health blossom", static () => MakeBlossom(hasStalk: false)).Transform;
    }

    public static Machine HealthFlower(this Scenery scenery, string name, Vector3 at, int blossoms = 3)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.4f }.Paint(palette.Leaves);
        for (var leaf = 0; leaf < 6; leaf++)
            card.At(0f, 0.02f, 0f, leaf * 60f).Side(new(-0.12f, 0f, 0.1f), new(0f, 0.1f, 0.75f), new(0.12f, 0f, 0.1f));
        card.At(0f, 0f, 0f).Cone(6, 0.09f, 0.05f, 0f, Height).Paint(palette.Gold).Cone(8, 0.12f, 0.16f, Height - 0.06f, Height + 0.06f);
        var flower = scenery.Place(name, card, at);
        var ring = new SceneObject(name + " ring").Transform;
        ring.SetParent(flower.Transform, keepWorldPlacement: false);
        ring.LocalPosition = Vector3.Up * Height;
        Cast.Shade(flower, Radius + 0.2f);

        Span<Vector2> foot = stackalloc Vector2[8];
        for (var i = 0; i < foot.Length; i++)
            foot[i] = new Vector2(at.x + MathF.Sin(i * MathF.Tau / 8f) * Radius, at.z + MathF.Cos(i * MathF.Tau / 8f) * Radius);
        scenery.Walkable.Block(name, at.y - 0.1f, at.y + 1.5f, foot);
        var body = Machine.Part<CapsuleCollider>(flower.Transform, name + " body");
        (body.Height, body.Radius) = (2f, Radius);
        var target = scenery.Strikeable(flower, Vector3.Up, new Vector3(Radius * 2.2f, 2f, Radius * 2.2f), StrikeEffect2.ParticleRedDrops,
            StrikeEffect2.SoundHitFlower);

        var spills = new SceneObject(name + " hearts").Add<OrbSpawnPingable>();
        spills.Transform.SetParent(ring, keepWorldPlacement: false);
        spills.spawnInfos = [Orbs.Spill(Orbs.Health, 1.4f)];

        var spawner = flower.Add<HealthSpawner>();
        spawner.orbTotal = Math.Clamp(blossoms, 1, 8);
        spawner.radius = blossoms > 1 ? Radius : 0f;
        spawner.rotationSpeed = 40f;
        var setup = spawner.setup;
        setup.orbHolder = ring;
        setup.orbGraphics = blossoms > 1 ? blossom! : single!;
        setup.onHit = flower.Get<HitableStateBehaviour>()!;
        setup.collider = body;
        setup.orbSpawner = spills;
        if (Bursts.Pollen is { } pollen) setup.orbSpawnParticles = [pollen];
        target.Struck.Then(Order.To(spawner), flower.Voice("FlowerOpen").Play);
        new Signal(spawner.onOrbRemove).Then(Order.Number(spills, 1));
        return new Flower(flower);
    }

    private static SceneObject MakeBlossom(bool hasStalk)
    {
        var card = new Card { Fineness = 1f };
        for (var petal = 0; petal < 5; petal++)
            card.Paint(petal % 2 == 0 ? new Color(0.94f, 0.30f, 0.32f) : new Color(1f, 0.48f, 0.44f))
                .At(Vector3.Zero, Quaternion.Euler(0f, petal * 72f, 0f))
                .Side(new(-0.12f, 0.02f, 0.05f), new(-0.16f, 0.13f, 0.27f), new(0f, 0.16f, 0.36f), new(0.16f, 0.13f, 0.27f),
                    new(0.12f, 0.02f, 0.05f));
        card.Paint(new Color(1f, 0.86f, 0.42f)).At(0f, 0f, 0f).Cone(6, 0.11f, 0.07f, 0.02f, 0.15f);
        // The stalk starts at the centre of the ring and sags on its way to the blossom.
        Vector3 sags = new(0f, -0.16f, -Radius * 0.45f);
        if (hasStalk)
            card.Paint(new Color(0.36f, 0.60f, 0.30f)).Beam(new Vector3(0f, -0.02f, -Radius), sags, 0.06f)
                .Beam(sags, new Vector3(0f, 0.03f, 0f), 0.06f);
        var blossom = new SceneObject("Health blossom");
        blossom.Add<MeshFilter>().SharedMesh = card.Fold("Health blossom");
        var paper = new Material("Level/Paper") { Name = "Health blossom" };
        paper.SetFloat("_GlowAmt", 0.25f);
        blossom.Add<MeshRenderer>().SharedMaterial = paper;
        return blossom;
    }

    private sealed class Flower(SceneObject thing) : Machine(thing);
}
