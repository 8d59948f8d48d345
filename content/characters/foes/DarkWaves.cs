using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Creates waves of darkness, which hurt the hero even while he dodges, but not behind shelters.</summary>
public static class DarkWaves
{
    /// <summary>Seconds that a wave needs for one metre.</summary>
    private const float Pace = 0.25f;

    public static Darkness Wave { get; private set; } = null!;

    /// <summary>Adds a spawner that sends one wave after another along a path while it is switched on.</summary>
    /// <param name="width">Width of the waves in metres.</param>
    /// <param name="shelters">Objects that protect the hero from the waves. Behind each of the first two, the wave has a visible
    /// gap.</param>
    public static DarknessSpawner Darkness(this Scenery scenery, string name, Vector3 from, Vector3 to, float width,
        params Transform[] shelters)
    {
        var thing = new SceneObject(name) { Transform = { Position = from } };
        var spawner = thing.Add<DarknessSpawner>();
        (spawner.darknessTemplate, spawner.resetTimerOnActivation) = (Wave, true);
        var waves = spawner.setup;
        waves.points = new DarknessSpawner.DarknessPoints
        {
            start = thing.Below("Start").Transform, end = thing.Below("End", to - from).Transform
        };
        waves.size = new Vector2(width, 3f);
        waves.amount = 1;
        waves.blockers = shelters;
        waves.blockerScales = Array.ConvertAll(shelters, static _ => 1f);
        waves.durationForward = Vector3.Distance(from, to) * Pace;
        // The wave fades in over the first 5 % of its path and fades out over the last 10 %.
        waves.fadeCurve = new ExtendedCurve(new Curve(new CurveKey(0f, 0f), new CurveKey(0.05f, 1f), new CurveKey(0.9f, 1f),
            new CurveKey(1f, 0f)));
        var roar = thing.StepsBack<StepBackForDarkness>(Moment.DarkWave, priority: 200f);
        (roar.spawner, roar.shelter) = (spawner, thing.Speaker("Sheltered", Sounds.Of("Shelter"), Mixing.Signs));
        return spawner;
    }

    internal static void Add(BundlePlan bundle) => Wave = bundle.AddTemplate("Characters/DarkWave", static () => Make());

    private static Darkness Make()
    {
        var thing = new SceneObject("DarkWave") { Layer = GameLayers.PlayerCollidable };
        var body = thing.Add<RigidBody>();
        var box = thing.Add<BoxCollider>();
        box.IsTrigger = true;
        var hurts = thing.Add<DarknessColliders>();
        hurts.collider = box;
        hurts.colliderEvents = thing.Add<ColliderEvents>();
        hurts.mask = 1 << GameLayers.Player;
        hurts.damageTickSpeed = 2.5f;

        var look = thing.Below("Look");
        look.Add<MeshFilter>().SharedMesh = Fold(rows: 20);
        var skin = look.Add<MeshRenderer>();
        skin.SharedMaterial = new Material("Level/DarknessWave") { Name = "DarkWave" };
        var fade = look.Add<MaterialFloatInterpolatee>();
        fade.renderer = skin;
        fade.toModify = "_Opacity";
        fade.destinationValue = 1f;
        var appearance = look.Add<DarknessWaveAppearance>();
        appearance.interpolator = look.Add<TInterpolator>();
        appearance.interpolator.durationIn = 1f;
        appearance.interpolator.durationOut = 1f;
        appearance.lowQualityWave = Fold(rows: 10);

        var wave = thing.Add<Darkness>();
        wave.controlledTransform = thing.AddManaged<ControlledTransform>();
        wave.controlledTransform.rigidbody = body;
        (wave.colliderController, wave.darknessAppearance) = (hurts, appearance);
        var mouth = thing.Below("Roar");
        wave.audio = mouth.Cry("DarkWave").audioSource;
        wave.audio!.CachedAudioSource.Loop = true;
        var hush = mouth.Add<AudioSourceVolumeInterpolatee>();
        hush.audioSource = wave.audio;
        appearance.interpolator.interpolateeBehaviours = [fade, hush];
        mouth.Add<DarknessAudio>().renderer = skin;
        return wave;
    }

    /// <summary>Creates the wave's mesh: a cloth with the shape of a breaking wave.</summary>
    private static Mesh Fold(int rows)
    {
        const int columns = 16;
        var places = new Vector3[(rows + 1) * (columns + 1)];
        var uvs = new Vector2[places.Length];
        var triangles = new int[rows * columns * 6];
        int at = 0, corner = 0;
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                float x = (float)column / columns, z = (float)row / rows;
                // The wave is steep at the front and lower at both sides.
                var tall = MathF.Sin(MathF.PI * MathF.Pow(z, 1.7f)) * MathF.Pow(MathF.Max(MathF.Sin(MathF.PI * x), 0f), 0.4f)
                    * (1.2f + 0.2f * MathF.Sin(x * 15f + z * 4f));
                places[at] = new Vector3(x - 0.5f, 0.04f + tall, z - 0.5f + 0.07f * tall);
                uvs[at] = new Vector2(x, z);
                if (row < rows && column < columns)
                    foreach (var next in (ReadOnlySpan<int>)[0, columns + 1, 1, 1, columns + 1, columns + 2])
                        triangles[corner++] = at + next;
                at++;
            }
        }

        var mesh = new Mesh("DarkWave" + rows);
        mesh.SetVertices(places);
        mesh.SetUvs(uvs);
        mesh.SetTriangles(triangles);
        mesh.RecalculateNormals();
        return mesh;
    }
}
