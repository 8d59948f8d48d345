/*
 * Measures how the engine finds, moves and copies scene objects, partly against a baseline doing
 * comparable work and partly by the bytes allocated. Run calls three groups in turn, and each
 * begins its own game loop before it creates anything. The delegates share captured variables such
 * as found and sum, so a later measurement can depend on what an earlier one left there.
 */
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class ObjectsBenchmarks : IBenchmarks
{
    public void Run(Report report)
    {
        Finds(report);
        Transforms(report);
        Copies(report);
    }

    private static void Finds(Report report)
    {
        // Compares the search for the last created object among few objects and among many.
        GameLoop.Begin(new SteppedHost());
        // Both scenes are needed at the same time, because the delegates below switch between them
        // through Scenes.Active before they search.
        Scene few = Fill("Few", 100), many = Fill("Many", 10_000);
        Component? found = null;
        report.Compare(
            "find the first of a type among 10,000 objects, beside 100",
            () =>
            {
                Scenes.Active = many;
                for (var i = 0; i < 100; i++) found = SceneObject.FindFirst<Manager>();
            },
            () =>
            {
                Scenes.Active = few;
                for (var i = 0; i < 100; i++) found = SceneObject.FindFirst<Manager>();
            },
            2.0);

        var results = new List<IManager>();
        // The comparison above must have run first: found stays null until one of its delegates
        // has set it.
        var root = found!.Object;
        report.Bytes("lookups on an object, above and below", () =>
        {
            // Clearing keeps the list's capacity, so refilling it needs no new array once it has
            // grown.
            results.Clear();
            root.Get<IManager>();
            root.GetInParents<Manager>();
            root.GetInChildren<Manager>();
            root.GetAllInChildren(results);
            SceneObject.FindAll(results);
        });

        static Scene Fill(string name, int count) => Scenes.Build(name, () =>
        {
            for (var i = 0; i < count; i++) new SceneObject("Thing").Add<Part>();
            new SceneObject("Manager").Add<Manager>();
        }, SceneLoadMode.Additive);
    }

    private static void Transforms(Report report)
    {
        GameLoop.Begin(new SteppedHost());
        var transforms = new Transform[1000];
        for (var i = 0; i < transforms.Length; i++)
        {
            transforms[i] = new SceneObject("Link").Transform;
            // Every tenth transform stays a root and the others hang from their predecessor, which
            // gives 100 chains: 10 is a root, 11 hangs from 10, and 19 ends that chain.
            if (i % 10 != 0) transforms[i].SetParent(transforms[i - 1]);
            transforms[i].LocalPosition = Vector3.One;
        }

        var sum = Vector3.Zero;
        report.Bytes("read a thousand unmoved transforms", () =>
        {
            foreach (var transform in transforms) sum += transform.Position;
        });

        // Moving a chain of ten objects requires ten matrices. The baseline multiplies the same matrices one after another.
        var matrices = new Matrix4x4[transforms.Length];
        report.Compare(
            "move 100 chains of ten and read their ends",
            () =>
            {
                for (var i = 0; i < transforms.Length; i += 10)
                {
                    // Moving the root and reading the tenth link makes the new position pass
                    // through the whole chain. Normalizing keeps sum short; otherwise each chain
                    // would start where the previous one ended, and the numbers would grow.
                    transforms[i].LocalPosition = sum;
                    sum = transforms[i + 9].Position.Normalized;
                }
            },
            () =>
            {
                for (var i = 0; i < matrices.Length; i++)
                {
                    var local = Matrix4x4.Placement(sum, Quaternion.Identity, Vector3.One);
                    matrices[i] = i % 10 == 0 ? local : matrices[i - 1] * local;
                }
            },
            4.0);
    }

    private static void Copies(Report report)
    {
        GameLoop.Begin(new SteppedHost());
        var template = MakeByHand();
        report.Compare(
            "copy a hierarchy of 20 objects with 60 components, beside making it by hand",
            () => Drop(template.Copy()),
            () => Drop(MakeByHand()),
            3.0,
            mostBytes: 60_000);

        // Copies and baseline objects are destroyed immediately, so that the scene doesn't grow.
        static void Drop(SceneObject made)
        {
            made.Destroy();
            Destruction.Run();
        }

        // Makes a root with 19 children directly below it and three parts on each of these 20
        // objects. It provides both the template and the baseline, so the two sides of the
        // comparison produce the same hierarchy.
        static SceneObject MakeByHand()
        {
            var root = new SceneObject("Root");
            for (var i = 0; i < 20; i++)
            {
                var at = i == 0 ? root : new SceneObject("Part");
                if (i > 0) at.Transform.SetParent(root.Transform, keepWorldPlacement: false);
                at.Transform.LocalPosition = new Vector3(i, 0f);
                for (var j = 0; j < 3; j++)
                {
                    var part = at.Add<Part>();
                    part.speed = i;
                    part.label = "part";
                    // Every part points back to the root of its own hierarchy, so the template
                    // holds references between its objects as well as plain values.
                    part.target = root.Transform;
                    part.places = [Vector3.One, Vector3.Up, Vector3.Right];
                }
            }

            return root;
        }
    }

    private interface IManager;

    private sealed class Manager : Component, IManager;

    private sealed class Part : Component
    {
        public float speed;
        public string label = "";
        public Transform? target;
        public Vector3[] places = [];
    }
}
