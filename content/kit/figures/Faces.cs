using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Shapes into which a face changes, and what changes it: eyes that blink, and a mouth that goes with the voice.</summary>
internal static class Faces
{
    private const string Blink = "Blink", Speak = "Speak";

    /// <summary>Lets the corners within some boxes come down, or up, to one height: so eyes close.</summary>
    public static Mesh CanBlink(this Mesh mesh, float height, params ReadOnlySpan<Bounds> eyes) =>
        Add(mesh, Blink, eyes, place => new Vector3(0f, (height - place.y) * 0.94f, 0f));

    /// <summary>Lets the lower half of what lies within a box sink: so a mouth opens.</summary>
    public static Mesh CanSpeak(this Mesh mesh, Bounds mouth, float opens) =>
        Add(mesh, Speak, [mouth], place => place.y < mouth.center.y ? Vector3.Down * opens : Vector3.Zero);

    /// <summary>From now on the figure blinks, and moves its mouth with whatever somebody says.</summary>
    /// <param name="figure">Whose mesh has these shapes.</param>
    /// <param name="speaker">Below whom the voices are.</param>
    public static void Enliven(this Figure figure, SceneObject speaker)
    {
        figure.Blinks();
        var lips = speaker.Add<Lips>();
        (lips.face, lips.shape) = (figure.Skin, figure.Skin.SharedMesh!.BlendShapeIndex(Speak));
    }

    public static void Blinks(this Figure figure)
    {
        var eyes = figure.Skin.Object.Add<BlendShapeBlink>();
        (eyes.timeBetweenBlinks, eyes.randomTime, eyes.blinkSpeed) = (3.2f, 3f, 6f);
        eyes.blendshapes = [figure.Skin.SharedMesh!.BlendShapeIndex(Blink)];
        eyes.blinkCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.4f, 1f), new CurveKey(0.6f, 1f), new CurveKey(1f, 0f));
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
