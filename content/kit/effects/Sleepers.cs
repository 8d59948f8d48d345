/*
 * Sets up a particle emitter that points upwards at a given place, and returns the component
 * through which other code can start it. With fromTheBeginning, the letters already play when the
 * object is created.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Shows that a character is asleep.</summary>
public static class Sleepers
{
    /// <summary>Adds paper letters "Z" that rise above a sleeper.</summary>
    public static ParticleSystemPingable Dreams(this Scenery scenery, string whose, Vector3 at, bool fromTheBeginning = false)
    {
        var letters = new SceneObject($"{whose} dreams") { Transform = { Position = at,
            Rotation = Quaternion.Euler(-90f, 0f, 0f) } }.Add<ParticleSystem>();
        letters.Shape = ParticleShape.Cone(14f, 0.25f);
        letters.StartSpeed = 0.36f;
        letters.StartLifetime = 2.8f;
        letters.EmissionRate = 1.1f;
        // At 1.1 letters per second, each living 2.8 seconds, about 3 exist at once, so this limit
        // isn't reached. A letter travels about 1 unit (0.36 * 2.8).
        letters.MaxParticles = 8;
        letters.StartSize = new ParticleNumber(0.3f, 0.5f);
        (letters.StartRotation, letters.AngularVelocity) = (new ParticleNumber(-18f, 18f), new ParticleNumber(-14f, 14f));
        letters.StartColor = new ParticleColor(Color.White, new Color(1f, 0.92f, 0.70f));
        letters.SizeOverLifetime = new Curve(new CurveKey(0f, 0.2f), new CurveKey(0.3f, 0.8f), new CurveKey(0.85f, 1f),
            new CurveKey(1f, 0f));
        // The letter is where the function is positive: Min intersects a stroke with its limits,
        // and Max joins the strokes. The first Min gives the two bars at y = 0.6 and -0.6, the
        // second the diagonal x = y between them.
        letters.Renderer.SharedMaterial = CutPaper.Material("Z", static (x, y) => Math.Max(
            Math.Min(0.16f - MathF.Abs(MathF.Abs(y) - 0.6f), 0.7f - MathF.Abs(x)),
                Math.Min(0.17f - MathF.Abs(x - y) * 0.7f, 0.62f - MathF.Abs(y))));
        letters.PlayOnCreation = fromTheBeginning;
        return letters.Object.Add<ParticleSystemPingable>();
    }
}
