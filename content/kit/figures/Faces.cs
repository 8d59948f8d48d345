using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds facial animation to figures: blend shapes for eyes and mouths, and the components that control them.</summary>
internal static class Faces
{
    private const string Blink = "Blink", Speak = "Speak", Sing = "Sing";

    /// <summary>Number of loudness values that are measured per second of a song. They control bodies that swell with the music.</summary>
    private const int Breaths = 6;

    /// <summary>Adds a blend shape that moves the vertices within the given boxes to one height, which closes the eyes.</summary>
    public static Mesh CanBlink(this Mesh mesh, float height, params ReadOnlySpan<Bounds> eyes) =>
        Add(mesh, Blink, eyes, place => new Vector3(0f, (height - place.y) * 0.94f, 0f));

    /// <summary>Adds a blend shape that lowers the bottom half of the given box, which opens the mouth.</summary>
    public static Mesh CanSpeak(this Mesh mesh, Bounds mouth, float opens) =>
        Add(mesh, Speak, [mouth], place => place.y < mouth.center.y ? Vector3.Down * opens : Vector3.Zero);

    /// <summary>Adds a blend shape that inflates the body between two heights, like a paper lantern.</summary>
    public static Mesh CanSing(this Mesh mesh, float low, float high, float swells)
    {
        float middle = (low + high) / 2f, half = (high - low) / 2f;
        return Add(mesh, Sing, [new Bounds(Vector3.Up * middle, new Vector3(9f, high - low, 9f))], place =>
        {
            var up = (place.y - middle) / half;
            return (place with { y = 0f }).Normalized * (swells * (1f - up * up));
        });
    }

    /// <summary>Makes a body swell in time with one voice of the music that the room's band plays.</summary>
    /// <param name="skin">The renderer of a mesh with the blend shape of <see cref="CanSing"/>.</param>
    /// <param name="voice">The recorded voice. It must be as long as one round of the band's music.</param>
    /// <returns>The order that starts the movement.</returns>
    public static Order SingsAlong(this SkinnedRenderer skin, AudioClip voice)
    {
        skin.Object.Add<ControlledSkinnedMeshRenderer>();
        var sings = skin.Object.Add<AudioMorpher>();
        sings.morphTargets = [new AudioMorphTarget { morphCurve = LoudnessOf(voice), blendIndex = skin.SharedMesh!.BlendShapeIndex(Sing) }];
        var begins = Machine.Part<TInterpolator>(skin.Transform, "Takes a breath");
        begins.durationIn = 0.8f;
        begins.durationOut = 0.8f;
        begins.interpolateeBehaviours = [sings];
        var told = begins.Object.Add<TInterpolatorPingable>();
        told.interpolator = begins;
        return Order.Play(told, PlayDirection.Forward);
    }

    /// <summary>Makes a figure blink, and moves its mouth while a voice is playing.</summary>
    /// <param name="figure">The figure. Its mesh needs the blend shapes for blinking and speaking.</param>
    /// <param name="speaker">The object whose children play the voices.</param>
    public static void Enliven(this Figure figure, SceneObject speaker)
    {
        figure.Blinks();
        var lips = speaker.Add<Lips>();
        (lips.face, lips.shape) = (figure.Skin, figure.Skin.SharedMesh!.BlendShapeIndex(Speak));
    }

    public static void Blinks(this Figure figure)
    {
        var eyes = figure.Skin.Object.Add<BlendShapeBlink>();
        eyes.timeBetweenBlinks = 3.2f;
        eyes.randomTime = 3f;
        eyes.blinkSpeed = 6f;
        eyes.blendshapes = [figure.Skin.SharedMesh!.BlendShapeIndex(Blink)];
        eyes.blinkCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.4f, 1f), new CurveKey(0.6f, 1f), new CurveKey(1f, 0f));
    }

    /// <summary>Returns the loudness of a recording over time in seconds, from 0 to 1.</summary>
    private static Curve LoudnessOf(AudioClip voice)
    {
        var heard = new float[voice.SampleRate / Breaths * voice.Channels];
        var keys = new CurveKey[(int)(voice.Length * Breaths)];
        var loudest = 0f;
        for (var i = 0; i < keys.Length; i++)
        {
            voice.Read(heard, i * voice.SampleRate / Breaths);
            keys[i] = new CurveKey((i + 0.5f) / Breaths, Lips.PowerOf(heard));
            loudest = Math.Max(loudest, keys[i].value);
        }

        return new Curve(Array.ConvertAll(keys, key => new CurveKey(key.time, MathF.Sqrt(key.value / loudest))));
    }

    private static Mesh Add(Mesh mesh, string name, ReadOnlySpan<Bounds> parts, Func<Vector3, Vector3> way)
    {
        var places = mesh.Vertices;
        var moves = new Vector3[places.Length];
        for (var i = 0; i < moves.Length; i++)
            foreach (var part in parts)
                if (part.Contains(places[i])) moves[i] = way(places[i]);
        mesh.AddBlendShape(new BlendShape(name, moves));
        return mesh;
    }
}
