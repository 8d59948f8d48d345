/*
 * Supplies the stands of the gallery with colours, curves, simple paper shapes, moving points and
 * simulated key presses. Most helpers extend a parent transform and place their result in its
 * local space, so that a stand can be composed by chaining calls. `Point` is the basis for the
 * circling point, the fountain and the face, and `Every` drives whatever has to happen repeatedly.
 * `Face` builds its mesh by hand, as it needs blend shapes whose offsets match the vertices one to
 * one.
 */
using System;
using System.Collections.Generic;
using Engine;
using Cut = Vimbrel.Tests.Kit.Card;

namespace Vimbrel.Content.Tests;

/// <summary>Creates the objects on the stands of the gallery.</summary>
internal static class Things
{
    public static readonly Color Red = new(0.86f, 0.26f, 0.20f), Blue = new(0.20f, 0.48f, 0.62f), Cream = new(0.96f, 0.90f, 0.76f),
        Gold = new(0.96f, 0.74f, 0.30f), Ink = new(0.22f, 0.20f, 0.34f);

    /// <summary>A curve that rises once and falls again.</summary>
    public static Curve Hill => new(new CurveKey(0f, 0f), new CurveKey(0.5f, 1f), new CurveKey(1f, 0f));

    public static Curve Rise => Curve.Linear(0f, 0f, 1f, 1f);

    /// <summary>Returns a curve that rises and falls repeatedly.</summary>
    public static Curve Waves(float length = 0.8f) => new(new CurveKey(0f, 0f), new CurveKey(length * 0.5f, 1f), new CurveKey(length, 0f))
    {
        wrapBefore = CurveWrap.Loop, wrapAfter = CurveWrap.Loop,
    };

    /// <summary>
    /// The position is the centre of the bottom face, not of the box: a size of (0.12, 1.3, 0.12)
    /// spans -0.06 to 0.06 in x and z, but 0 to 1.3 in y. A rotation therefore turns the box about
    /// its foot.
    /// </summary>
    public static SceneObject Box(this Transform under, Vector3 at, Vector3 size, Color color) =>
        new Cut().Box(new Vector3(size.x * -0.5f, 0f, size.z * -0.5f), new Vector3(size.x * 0.5f, size.y, size.z * 0.5f))
            .Place("Box", at, color, under: under);

    /// <summary>Creates a paper star. Its shape makes rotations visible.</summary>
    public static SceneObject Star(this Transform under, Vector3 at, float size, Color color)
    {
        var star = new Vector2[10];
        for (var i = 0; i < star.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / star.Length);
            // Even corners lie on the full radius and odd ones at 45 % of it, which gives five
            // points. Sine is used for x and cosine for y, so corner 0 is at (0, size) and one
            // point looks straight up.
            star[i] = new Vector2(sine, cosine) * (i % 2 == 0 ? size : size * 0.45f);
        }

        return new Cut().Cutout(0.08f, star).Place("Star", at, color, under: under);
    }

    public static Transform Point(this Transform under, Vector3 at, string name = "Point")
    {
        var point = new SceneObject(name).Transform;
        // The parent is set before the local position; without keeping the world placement, `at`
        // counts from the parent's origin.
        point.SetParent(under, keepWorldPlacement: false);
        point.LocalPosition = at;
        return point;
    }

    /// <summary>Presses a key for one frame.</summary>
    public static void Tap(Key key)
    {
        // The cast demands that the game loop runs on a `SteppedHost`; with another host this
        // throws.
        var hands = ((SteppedHost)GameLoop.Host).FakeInput;
        hands.Press(key);
        hands.Release(key);
    }

    /// <summary>Calls an action at an interval in seconds and passes the number of calls.</summary>
    public static void Every(this Transform thing, float seconds, Action<int> what)
    {
        var again = thing.Object.Add<Again>();
        (again.seconds, again.what) = (seconds, what);
    }

    /// <summary>Creates a point that moves in circles around a centre.</summary>
    public static Transform Circling(this Transform under, Vector3 middle, float radius)
    {
        var point = under.Point(middle, "Circling");
        // The position follows from the clock and not from the number of calls, so irregular calls
        // don't change the speed. At 5 radians per second a round takes about 1.26 seconds, and
        // all circling points are in phase.
        point.Every(0f, _ => point.LocalPosition = middle + new Vector3(MathF.Cos(Time.Now * 5f), 0f, MathF.Sin(Time.Now * 5f)) * radius);
        return point;
    }

    /// <summary>Creates a fountain of paper particles that rise and fall back.</summary>
    public static ParticleSystem Fountain(this Transform under, Color color, float rate = 30f)
    {
        var system = under.Point(Vector3.Zero, "Fountain").Object.Add<ParticleSystem>();
        system.Transform.LocalRotation = Quaternion.Euler(-90f, 0f, 0f);
        (system.Shape, system.EmissionRate, system.Gravity) = (ParticleShape.Cone(16f, 0.1f), rate, 0.8f);
        (system.StartLifetime, system.StartSpeed, system.StartSize) = (0.8f, 3.4f, new ParticleNumber(0.10f, 0.2f));
        (system.StartColor, system.AngularVelocity) = (new ParticleColor(color, Color.Lerp(color, Color.White, 0.4f)), 300f);
        // The smaller of the two terms is zero along the outline of a triangle and positive
        // inside. Its base lies at y = -0.5, and its sides meet at x = 0, y = 0.6 / 0.7, about
        // 0.86.
        system.Renderer.SharedMaterial = CutPaper.Material("Chip", static (x, y) =>
            Math.Min(y + 0.5f, 0.6f - MathF.Abs(x) * 1.3f - y * 0.7f));
        return system;
    }

    /// <summary>Creates a round face with two blend shapes: one opens the mouth, the other closes the eyes.</summary>
    public static SkinnedRenderer Face(this Transform under)
    {
        var (places, colors, triangles) = (new List<Vector3>(), new List<Color32>(), new List<int>());
        Disc(new Vector3(0f, 0.8f, 0f), new Vector2(0.75f, 0.75f), Cream);
        // Marks where the vertices of the eyes begin, as `mouth` does for the mouth. With 20
        // vertices per disc, 0 to 19 are the face, 20 to 59 the eyes and 60 to 79 the mouth, so
        // the discs must be added in this order.
        var eyes = places.Count;
        Disc(new Vector3(-0.27f, 1f, -0.05f), new Vector2(0.11f, 0.16f), Ink);
        Disc(new Vector3(0.27f, 1f, -0.05f), new Vector2(0.11f, 0.16f), Ink);
        var mouth = places.Count;
        Disc(new Vector3(0f, 0.55f, -0.05f), new Vector2(0.3f, 0.05f), Red);

        Vector3[] opened = new Vector3[places.Count], closed = new Vector3[places.Count];
        // The arrays hold offsets from the resting places, and the face disc keeps zeros. The top
        // of an eye at y = 1.16 moves by -0.136, which leaves 15 % of the height; the top of the
        // mouth at 0.6 moves by 0.2, which makes it five times as high.
        for (var i = eyes; i < places.Count; i++)
            if (i < mouth) closed[i] = new Vector3(0f, (1f - places[i].y) * 0.85f, 0f);
            else opened[i] = new Vector3(0f, (places[i].y - 0.55f) * 4f, 0f);
        var mesh = new Mesh("Face") { Vertices = [.. places], Colors = [.. colors] };
        mesh.Uvs = [.. places.ConvertAll(static at => new Vector2(at.x, at.y * 0.6f))];
        mesh.SetTriangles([.. triangles]);
        mesh.RecalculateNormals();
        mesh.AddBlendShape(new BlendShape("Mouth", opened));
        mesh.AddBlendShape(new BlendShape("Blink", closed));
        var face = under.Point(Vector3.Zero, "Face").Object.Add<SkinnedRenderer>();
        face.SharedMesh = mesh;
        face.SharedMaterial = new Material("Level/Paper");
        return face;

        void Disc(Vector3 middle, Vector2 size, Color color)
        {
            const int corners = 20;
            var first = places.Count;
            for (var i = 0; i < corners; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / corners);
                places.Add(middle + new Vector3(sine * size.x, cosine * size.y, 0f));
                colors.Add(color);
                // Forms a fan around the disc's first corner, without a vertex in the middle. The
                // third corner completes the first triangle (0, 1, 2), and the last is (0, 18,
                // 19), each shifted by `first`.
                if (i > 1) triangles.AddRange([first, first + i - 1, first + i]);
            }
        }
    }
}
