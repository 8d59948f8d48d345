using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds swans, which can carry the hero across water.</summary>
public static class Swans
{
    /// <summary>
    /// Adds a swan that carries the hero between two jetties and waits at the first one. Its path bends to the side by the given distance
    /// in metres.
    /// </summary>
    public static Swan Swan(this Scenery scenery, string name, Vector3 jetty, Vector3 water, Vector3 farWater, Vector3 farJetty, float bend)
    {
        var along = farWater - water;
        var side = Vector3.Cross(Vector3.Up, along.Normalized) * bend;
        var line = Ways.Line($"{name} way", (water, -(along / 3f + side)), (farWater, -(along / 3f - side)));
        Corks(scenery, line);
        return new Swan(scenery, name, line, jetty, farJetty);
    }

    /// <summary>Adds a swan that only drifts on the water and carries nobody.</summary>
    public static SceneObject SwimmingSwan(this Scenery scenery, string name, Vector3 at, float degrees, float size)
    {
        var swan = scenery.Place(name, Content.Swan.Body(), at, degrees);
        swan.Transform.LocalScale = Vector3.One * size;
        scenery.Place($"{name} neck", Content.Swan.Neck(), new Vector3(0f, 0.55f, 0.75f), 0f, swan.Transform);
        var drifts = swan.Add<Swaying>();
        drifts.way = new Vector3(0.5f, 0.02f, 0.06f);
        drifts.degrees = new Vector3(0f, 8f, 2f);
        drifts.seconds = 9f;
        drifts.phase = at.x * 0.1f;
        return swan;
    }

    /// <summary>Marks the path of the swan with corks, so that the player sees where it leads.</summary>
    private static void Corks(Scenery scenery, BezierLine line)
    {
        var card = new Card { Fineness = 0.6f };
        var length = Math.Max(6, (int)(Vector3.Distance(line.GetPosition(0f), line.GetPosition(1f)) / 0.7f));
        for (var i = 1; i < length; i++)
        {
            var at = line.GetPosition((float)i / length);
            card.Paint(i % 2 == 0 ? scenery.Palette.Cloth : scenery.Palette.Gold).At(at.x, at.y, at.z).Cone(6, 0.09f, 0.09f, -0.03f, 0.08f);
        }

        scenery.Place("Corks", card, default);
    }
}
