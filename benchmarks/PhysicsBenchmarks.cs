/*
 * Times physics queries, character moves and whole steps, and relates them to a single short ray
 * or to the same work in a smaller level. Level begins a new game loop and fills it with blocks,
 * and the measurements work in the level built last. Many queries add their outcome to found,
 * which in turn steers the direction or origin of later ones.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>Benchmarks of queries, movements and physics steps in a level with thousands of colliders.</summary>
internal sealed class PhysicsBenchmarks : IBenchmarks
{
    /// <summary>
    /// The queries write into these two arrays again and again, so no result arrays are created
    /// during the byte measurement.
    /// </summary>
    private readonly RayHit[] hits = new RayHit[64];
    private readonly Collider[] colliders = new Collider[64];
    private int found;

    public void Run(Report report)
    {
        Queries(report);
        Moves(report);
        Steps(report);
    }

    private void Queries(Report report)
    {
        // The ray ends at height 0.5, above the floor's top at 0, and passes between the blocks
        // around 3 and 6, which cover 2.5 to 3.5 and 5.5 to 6.5. It misses in a level of either
        // size.
        Action ray = () => Count(Physics.RayCast(new Vector3(5f, 1.5f, 5f), Vector3.Down, out _, 1f));
        Action RayAmong(int count)
        {
            Level(count);
            return ray;
        }

        report.Figure("1 m ray among 5,000 colliders, of one among 50", BestTime.Ratio(() => RayAmong(5000), () => RayAmong(50)), "×", 3);

        // The game makes the following queries many times per frame. Their times are compared with that of a single ray.
        Action turningRay = () => Count(Physics.RayCast(new Vector3(35f, 0.5f, 35f), Direction(), out _, 3f));
        Action cast = () => Count(Physics.SphereCast(new Vector3(35f, 0.5f, 35f), 0.3f, Direction(), out _, 2f));
        BestTime.WarmUp(cast);
        report.Compare("180 rays of a spin attack", () => Repeat(180, turningRay), ray, 600);
        report.Compare("1,000 shape tests for one orb", () => Repeat(1000, cast), ray, 8000);
        // 71 × 71 cells with two triangles each make 10,082 triangles.
        var surface = Surface(71);
        report.Compare("40 rays against a walkable surface of 10,000 triangles",
            () => Repeat(40, () => Count(surface.RayCast(new Ray(new Vector3(found % 50 + 0.3f, 1f, 20.7f), Vector3.Down), out _))), ray,
            200);
        // The surface extends below the point (30, 0.5, 30) of the next queries, so it is removed
        // first.
        surface.Object.Destroy();
        report.Bytes("all hits, overlaps, checks", () =>
        {
            found += Physics.CapsuleCastAll(new Vector3(30f, 0.5f, 30f), new Vector3(30f, 1.5f, 30f), 0.4f, Vector3.Right, hits, 20f);
            found += Physics.BoxCastAll(new Vector3(30f, 0.5f, 30f), Vector3.One, Quaternion.Identity, Vector3.Right, hits, 0f);
            found += Physics.OverlapSphere(new Vector3(30f, 0.5f, 30f), 4f, colliders);
            Count(Physics.CheckSphere(new Vector3(30f, 0.5f, 30f), 4f));
        });
    }

    private void Moves(Report report)
    {
        Level(5000);
        var hero = new SceneObject("Hero").Add<CharacterController>();
        hero.Transform.Position = new Vector3(30f, 1.1f, 30f);
        // Counts the moves to steer them: x grows by 0.05 for 100 moves and shrinks for the next
        // 100, so the hero is sent back and forth over the same five metres.
        var step = 0;
        report.Compare(
            "a move of the hero among 5,000 colliders",
            () => hero.Move(new Vector3(++step % 200 < 100 ? 0.05f : -0.05f, 0.01f, 0.02f * MathF.Sin(step))),
            () => Count(Physics.RayCast(new Vector3(5f, 1.5f, 5f), Vector3.Down, out _, 1f)),
            10);
        report.Bytes("switching a collider off and on", () =>
        {
            hero.Enabled = false;
            hero.Enabled = true;
        });
    }

    private static void Steps(Report report)
    {
        report.Figure("a step with 200 movers among 5,000 resting colliders, of one among 2,500",
            BestTime.Ratio(() => StepWith(5000), () => StepWith(2500)), "×", 1.2);
        report.Bytes("a step in which nobody meets anyone new", StepWith(5000));
    }

    private static Action StepWith(int resting)
    {
        Level(resting);
        var bodies = new RigidBody[200];
        for (var i = 0; i < bodies.Length; i++)
        {
            var thing = new SceneObject("Mover");
            // Movers start midway between blocks: at x = 1.5 with radius 0.3, one covers 1.2 to
            // 1.8, while the blocks at 0 and 3 leave 0.5 to 2.5 free.
            thing.Transform.Position = new Vector3(i % 20 * 3f + 1.5f, 0.5f, i / 20 * 3f + 1.5f);
            thing.Add<SphereCollider>().Radius = 0.3f;
            thing.Add<Listener>();
            bodies[i] = thing.Add<RigidBody>();
        }

        var side = 1f;
        return () =>
        {
            // The first call turns side to -1, so a mover is sent from x = 1.5 to 1.3 and by the
            // next call back again, without drifting towards a block.
            side = -side;
            foreach (var body in bodies) body.MoveTo(body.Position + new Vector3(0.2f * side, 0f, 0f));
            PhysicsWorld.Step();
        };
    }

    private static MeshCollider Surface(int size)
    {
        var corners = new Vector3[(size + 1) * (size + 1)];
        var triangles = new List<int>();
        for (var x = 0; x <= size; x++)
            for (var z = 0; z <= size; z++)
            {
                var at = x * (size + 1) + z;
                corners[at] = new Vector3(x, 0.1f * MathF.Sin(x + z), z);
                // Corners in the last row and column have no neighbour beyond them and start no
                // cell. With size 71, corner 0 gives the triangles 0, 1, 72 and 72, 1, 73.
                if (x < size && z < size) triangles.AddRange([at, at + 1, at + size + 1, at + size + 1, at + 1, at + size + 2]);
            }

        var surface = new SceneObject("Walkable") { Layer = Layers.NonCollideable }.Add<MeshCollider>();
        surface.Mesh = new Mesh("Walkable") { Vertices = corners, Triangles = [.. triangles] };
        return surface;
    }

    /// <summary>Creates a floor with the given number of blocks, three metres apart.</summary>
    private static void Level(int count)
    {
        GameLoop.Begin(new SteppedHost());
        Block(new Vector3(50f, -0.5f, 50f), new Vector3(300f, 1f, 300f));
        // Starts at 1 because the floor counts as the first collider. A row holds 70 blocks, so
        // block 71 lands at x = 3, z = 3.
        for (var i = 1; i < count; i++) Block(new Vector3(i % 70 * 3f, 0.5f, i / 70 * 3f), Vector3.One);
    }

    private static void Block(Vector3 position, Vector3 size)
    {
        var block = new SceneObject("Block");
        block.Transform.Position = position;
        block.Add<BoxCollider>().Size = size;
    }

    private static void Repeat(int times, Action action)
    {
        for (var i = 0; i < times; i++) action();
    }

    /// <summary>
    /// A horizontal vector of length 1. It turns by 0.7 radians after a hit and by 1.4 after a
    /// miss, since Count adds 1 or 2 and never leaves found unchanged.
    /// </summary>
    private Vector3 Direction() => new(MathF.Sin(found * 0.7f), 0f, MathF.Cos(found * 0.7f));

    private void Count(bool hit) => found += hit ? 1 : 2;

    /// <summary>
    /// Gives the movers a receiver for collisions that adds no work of its own.
    /// </summary>
    private sealed class Listener : Component
    {
        protected internal override void OnCollisionEnter(Collision collision)
        {
        }
    }
}
