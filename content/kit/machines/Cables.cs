using Engine;

namespace Vimbrel.Content;

/// <summary>What carries power from one thing to another.</summary>
public static class Cables
{
    /// <summary>A cable that sags by so many metres between two points. It lies dark until it is lit; then a spark runs along it.</summary>
    public static Cable Cable(this Scenery scenery, string name, Vector3 from, Vector3 to, float sag = 0.8f)
    {
        var palette = scenery.Palette;
        var thing = scenery.Place(name, Hang(new Card { Fineness = 1f }.Paint(Color.Lerp(palette.Roofs[1], Color.Black, 0.5f)), to - from,
            sag,
            0.07f), from);
        var glow = scenery.Place(name + " glow", Hang(new Card { Fineness = 1f }.Shine(Nights.Warm), to - from, sag, 0.085f), default, 0f,
            thing.Transform);

        var spark = thing.Below(name + " spark").Add<ParticleSystem>();
        (spark.Space, spark.Shape, spark.MaxParticles, spark.EmissionRate) = (ParticleSpace.World, ParticleShape.Point, 24, 26f);
        (spark.StartLifetime, spark.StartSpeed, spark.StartSize) = (0.3f, new ParticleNumber(0f, 0.4f), new ParticleNumber(0.12f, 0.3f));
        spark.StartColor = new ParticleColor(Color.White, Color.Lerp(palette.Window, Color.White, 0.4f));
        spark.SizeOverLifetime = new Curve(new CurveKey(0f, 1f), new CurveKey(1f, 0f));
        spark.Renderer.SharedMaterial = CutPaper.Material("Mote", static (x, y) => 0.9f - System.MathF.Sqrt(x * x + y * y));

        var line = thing.Add<PowerLines>();
        (line.end, line.spark, line.sparkSpeed) = (thing.Below(name + " end", to - from).Transform, spark.Transform, 6f);
        // Its curve is pulled towards a point twice as deep as it hangs.
        line.weight = sag * 2f;
        var power = thing.Add<RendererPingableMultipleTargets>();
        power.targets = [glow.Get<Renderer>()!, spark.Renderer];
        return new Cable(thing, power);
    }

    private static Card Hang(Card card, Vector3 way, float sag, float thick)
    {
        const int pieces = 14;
        for (var i = 0; i < pieces; i++) card.Beam(Point(i), Point(i + 1), thick);
        return card;

        Vector3 Point(int piece) =>
            way * ((float)piece / pieces) + Vector3.Down * (4f * sag * piece * (pieces - piece) / (pieces * pieces));
    }
}
