/*
 * Measures the processor time and memory that rendering costs: drawing boxes, sorting by material,
 * culling, setting material values and particles, and running whole frames. Run creates one window
 * for all parts and starts the game loop anew before some of them. The order matters, because Cull
 * works on the camera and the 2,000 boxes that CountStateChanges leaves in the scene. Most parts
 * compare the engine with a plain loop or plain calls, while the state changes are checked against
 * a smaller scene and the steady frames against a limit of zero bytes.
 */
using System;
using System.Collections.Generic;
using System.Threading;
using Engine;
using SDL;
using Vimbrel.Tests.Kit;
using static SDL.SDL3;

namespace Vimbrel.Benchmarks;

/// <summary>Rendering benchmarks with a graphics driver that accepts all calls without doing anything.</summary>
internal sealed unsafe class RenderingBenchmarks : IBenchmarks
{
    /// <summary>
    /// Kept between calls and only cleared, so that culling doesn't allocate a new list each time.
    /// </summary>
    private readonly List<Renderer> visible = [];

    public void Run(Report report)
    {
        // Set before the window is created, because the graphics driver reads its environment when
        // it is loaded.
        SDL_setenv_unsafe("GALLIUM_NOOP", "true", 1);
        using var host = new SteppedHost(new SdlWindow("Benchmarks", new Vector2Int(BoxScene.Width, BoxScene.Height)));
        Begin(host);
        DrawBoxes(report);
        Begin(host);
        CountStateChanges(report);
        // There is no Begin before this call, because Cull needs the scene of the previous part.
        Cull(report);
        SetValues(report);
        Begin(host);
        RunSteadyFrames(report, host);
    }

    private static void Begin(SteppedHost host)
    {
        GameLoop.Begin(host);
        // Vertical sync would make frames wait for the screen, and the waiting would hide the time
        // of the work. It is set again after each start of the game loop.
        Display.VerticalSync = 0;
    }

    private static void DrawBoxes(Report report)
    {
        var plain = new PlainBoxes();
        var scene = new BoxScene();
        // Draws the scene for a while first, because on a busy machine the JIT compiler optimizes this much code late and in several steps.
        for (var round = 0; round < 5; round++)
        {
            for (var i = 0; i < 300; i++) scene.Draw();
            // The pause gives the JIT compiler's background thread time to finish the code that
            // the 300 frames before it have marked as hot.
            Thread.Sleep(200);
        }

        report.Compare("500 boxes, 3 materials, a post pass; beside plain OpenGL calls", scene.Draw, plain.Draw, 2.0);
    }

    private void Cull(Report report)
    {
        var camera = SceneObject.FindFirst<Camera>()!;
        var view = new Frustum(camera.Projection * camera.WorldToCamera);
        // Has one place for each box from CountStateChanges. A scene with more renderers would
        // overrun the array, so both numbers must change together.
        var boxes = new Bounds[2000];
        var i = 0;
        foreach (var renderer in Visibility.All) boxes[i++] = renderer.Bounds;
        // The baseline gets its planes from the same matrix as the engine's frustum, so both must
        // find the same boxes.
        var sides = PlainSides(camera.Projection * camera.WorldToCamera);
        var seen = 0;
        report.Compare(
            "cull 2,000 resting renderers; beside a loop over stored boxes",
            () =>
            {
                visible.Clear();
                Visibility.BeginFrame();
                Visibility.Cull(in view, -1, visible, tells: true);
                Visibility.EndFrame();
            },
            () =>
            {
                seen = 0;
                foreach (ref readonly var box in boxes.AsSpan())
                    if (IsSeen(sides, in box)) seen++;
            },
            3.0);
        // Both sides start from zero in each call, so after the comparison they hold the results
        // of their last complete call. Different counts would mean that the two loops didn't do
        // the same job, and that their ratio says nothing.
        if (seen != visible.Count) throw new InvalidOperationException($"{visible.Count} boxes are visible, expected {seen}.");
    }

    private static void SetValues(Report report)
    {
        var material = new Material("Level/Paper");
        var map = new Dictionary<int, int>();
        foreach (var name in new[] { "_Color", "_MainTex_ST", "_GlowAmt", "_Overlay", "_Opacity", "_Cutout", "_ColorLerp", "_Skew" })
        {
            // The material and the map get the same eight keys, so that both look up one entry
            // among equally many.
            material.SetFloat(name, 1f);
            map[ShaderProperty.Of(name)] = 1;
        }

        int id = ShaderProperty.Of("_Opacity"), sum = 0;
        report.Compare("set a float by id; beside a look-up in an int map", () => material.SetFloat(id, 0.5f), () => sum += map[id], 3.0);

        var system = new SceneObject("Particles").Add<ParticleSystem>();
        // Emits as many particles as the arrays below can hold, so that the baseline copies the
        // same number.
        system.Emit(1000);
        Particle[] particles = new Particle[1000], copy = new Particle[1000];
        // GetParticles returns how many particles it has filled in, and only that part of the
        // array is written back.
        report.Compare(
            "read and write back 1,000 particles; beside a copy of the array",
            () => system.SetParticles(particles.AsSpan(0, system.GetParticles(particles))),
            () => Array.Copy(particles, copy, particles.Length),
            4.0);
    }

    private static void CountStateChanges(Report report)
    {
        new SceneObject("Camera").Add<Camera>().Transform.Position = new Vector3(0f, 0f, -60f);
        var mesh = Shapes.Cube(size: 2f);
        var materials = new Material[10];
        for (var i = 0; i < materials.Length; i++) materials[i] = new Material("Level/Paper");
        var few = 0;
        for (var i = 0; i < 2000; i++)
        {
            // At this point 200 boxes exist, 20 for each of the ten materials. The changes of this
            // frame become the limit for the full scene, which therefore passes only if ten times
            // as many boxes cause no further changes.
            if (i == 200)
            {
                Drawing.DrawFrame();
                few = Drawing.Statistics.Changes;
            }

            var box = new SceneObject("Box");
            // Arranges the boxes in a grid of 50 columns and 40 rows. Box 1999, for example, is in
            // column 49 and row 39, at (24, 19).
            box.Transform.Position = new Vector3(i % 50 - 25f, i / 50 % 40 - 20f, 0f);
            box.Add<MeshFilter>().SharedMesh = mesh;
            box.Add<MeshRenderer>().SharedMaterial = materials[i % materials.Length];
        }

        Drawing.DrawFrame();
        report.Figure("state changes for 2,000 renderers with 10 materials; 200 have as many", Drawing.Statistics.Changes, "changes", few);
    }

    private static void RunSteadyFrames(Report report, SteppedHost host)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new Vector3(0f, 0f, -60f);
        camera.Object.Add<PostLayer>();
        var volume = new SceneObject("Volume").Add<PostVolume>();
        volume.Profile = DataAsset.Create<PostProfile>();
        volume.Profile.Add<VimbrelPostVignette>();
        var boxes = new List<MeshRenderer>();
        var systems = new List<ParticleSystem>();
        var ribbons = new List<RibbonTrail>();
        var mesh = Shapes.Cube(size: 2f);
        var material = new Material("Level/Paper");
        for (var i = 0; i < 500; i++)
        {
            var box = new SceneObject("Box");
            box.Transform.Position = new Vector3(i % 25 - 12f, i / 25 - 10f, 0f);
            box.Add<MeshFilter>().SharedMesh = mesh;
            boxes.Add(box.Add<MeshRenderer>());
            boxes[i].SharedMaterial = material;
            // The first 50 boxes each bring a particle system and the first 5 a ribbon, so that
            // the index i also fits the ribbons list.
            if (i < 50) systems.Add(new SceneObject("Particles").Add<ParticleSystem>());
            if (i >= 5) continue;
            ribbons.Add(new SceneObject("Ribbon").Add<RibbonTrail>());
            ribbons[i].Activate();
        }

        var line = new SceneObject("Line").Add<LineRenderer>();
        line.PointCount = 20;
        var points = new Vector3[20];
        var particles = new Particle[1000];
        // One block, one particle array and one point array serve all frames, because creating
        // them in Step would count as allocation of the frame.
        var block = new PropertyBlock();
        var glow = ShaderProperty.Of("_ExtraColor");
        var frame = 0;
        // Changes something of each kind before the frame is drawn, so that the engine can't
        // simply repeat the previous frame: colors of 20 boxes, the line, the ribbons and three
        // particle systems.
        void Step()
        {
            frame++;
            for (var i = 0; i < 20; i++)
            {
                boxes[i].GetPropertyBlock(block);
                // The red value cycles through ten steps from 0 to 0.9; in frame 27 it is 0.7.
                block.SetColor(glow, new Color(frame % 10 * 0.1f, 0f, 0f));
                boxes[i].SetPropertyBlock(block);
                points[i] = new Vector3(i, MathF.Sin(frame * 0.1f + i));
            }

            line.SetPoints(points);
            for (var i = 0; i < ribbons.Count; i++) ribbons[i].Transform.Position = new Vector3(MathF.Sin(frame * 0.1f) * 5f, i);
            systems[0].SetParticles(particles.AsSpan(0, systems[0].GetParticles(particles)));
            // Starting and stopping in turn covers both transitions, which a system that just
            // keeps playing would never go through.
            if (frame % 2 == 0) systems[1].Play();
            else systems[1].Stop();
            systems[2].Simulate(0.1f);
            systems[2].Play();
            host.Step(1.0 / 60.0);
        }

        // Runs until all lists have reached their final size, because growing lists allocate memory.
        for (var i = 0; i < 600; i++) Step();
        // No limit is passed, so the default of zero applies: a single byte allocated on this
        // thread in 300 frames is reported as over the limit.
        report.Bytes("300 steady frames: 500 renderers, 50 particle systems, 20 blocks, 5 ribbons, a line, an effect on the whole picture",
            () =>
        {
            for (var i = 0; i < 300; i++) Step();
        });
    }

    /// <summary>
    /// Derives the six planes of the view from the matrix that maps world to clip space. A point is
    /// inside if -w &lt;= x &lt;= w, and likewise for y and z, so each plane is the last row plus
    /// or minus one of the first three. For i = 3, i / 2 is 1 and the sign is negative, which gives
    /// w - y &gt;= 0. The planes aren't normalized, which IsSeen allows for.
    /// </summary>
    private static Vector4[] PlainSides(Matrix4x4 m)
    {
        var sides = new Vector4[6];
        for (var i = 0; i < 6; i++)
        {
            var sign = i % 2 == 0 ? 1f : -1f;
            sides[i] = new Vector4(m[3, 0] + sign * m[i / 2, 0], m[3, 1] + sign * m[i / 2, 1], m[3, 2] + sign * m[i / 2, 2],
                m[3, 3] + sign * m[i / 2, 3]);
        }

        return sides;
    }

    private static bool IsSeen(Vector4[] sides, in Bounds box)
    {
        foreach (ref readonly var side in sides.AsSpan())
        {
            // The reach is how far the box extends from its center towards the plane, in the
            // plane's own scale. With the plane (1, 0, 0, 5) and an extent of 1, a center at x =
            // -7 gives -2, which is below -1, so the box is outside. At x = -5.5 the result is
            // -0.5, and the box still counts as seen.
            var reach = MathF.Abs(side.x) * box.extents.x + MathF.Abs(side.y) * box.extents.y + MathF.Abs(side.z) * box.extents.z;
            if (side.x * box.center.x + side.y * box.center.y + side.z * box.center.z + side.w < -reach) return false;
        }

        return true;
    }
}
