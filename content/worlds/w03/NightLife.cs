using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>Adds small details that are only visible in the dark.</summary>
public static class NightLife
{
    /// <summary>Adds a pair of eyes that blink now and then.</summary>
    public static void Eyes(this Scenery scenery, Vector3 at, float size = 1f)
    {
        var chance = Scenery.ChanceOf("Eyes", at);
        var face = new SceneObject("Eyes") { Transform = { Position = at, Rotation = Views.Rotation } };
        var color = Color.Lerp(scenery.Palette.Gold, scenery.Palette.LeavesAccent, chance.Value);
        foreach (var side in (float[])[-1f, 1f])
        {
            var almond = new Vector2[8];
            for (var i = 0; i < almond.Length; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / almond.Length);
                // The outer corners of the eyes are a little higher.
                almond[i] = new Vector2(sine * 0.11f, cosine * 0.06f + sine * side * 0.025f) * size;
            }

            scenery.Place("Eye", new Card { Fineness = 0.5f }.Shine(color).Cutout(0.02f, almond), new Vector3(side * 0.16f * size, 0f), 0f,
                face.Transform);
        }

        var blink = face.Add<MeshRendererBlink>();
        blink.searchChildren = true;
        blink.timeBetweenBlinks = 3.5f;
        blink.randomTime = 5f;
        blink.blinkTime = 7f;
    }

    /// <summary>Adds toadstools whose glow pulsates.</summary>
    public static void GlowCaps(this Scenery scenery, Vector3 at, int count, float radius = 0.7f)
    {
        var chance = Scenery.ChanceOf("Glow caps", at);
        var palette = scenery.Palette;
        Card stems = new() { Fineness = 0.5f }, caps = new() { Fineness = 0.5f };
        for (var i = 0; i < count; i++)
        {
            var (sine, cosine) = MathF.SinCos(chance.Range(0f, MathF.Tau));
            float away = chance.Range(0f, radius), tall = chance.Range(0.16f, 0.42f), wide = tall * chance.Range(0.45f, 0.7f);
            Vector3 foot = new(sine * away, 0f, cosine * away);
            stems.Paint(Color.Lerp(palette.Path, Color.White, 0.3f)).At(foot, Quaternion.Identity).Cone(6, 0.035f, 0.025f, 0f, tall);
            caps.Paint(Color.Lerp(palette.LeavesAccent, palette.Blossom, chance.Value)).At(foot, Quaternion.Identity)
                .Cone(8, wide, wide * 0.3f, tall - 0.02f, tall + wide * 0.7f);
        }

        scenery.Place("Stems", stems, at);
        var shining = scenery.Place("Glow caps", caps, at);
        scenery.Keep(shining, new Material("Level/Paper") { Name = "Glow caps" });
        var glow = shining.Add<GlowAmountAnimation>();
        glow.glowCurve = new Curve(new CurveKey(0f, 0.08f), new CurveKey(0.5f, 0.42f), new CurveKey(1f, 0.08f));
        glow.glowCurve.wrapAfter = CurveWrap.Loop;
        (glow.isActive, glow.speed) = (true, chance.Range(0.22f, 0.34f));
        scenery.Light.Lamp(at + Vector3.Up * 0.3f, radius * 1.6f, palette.LeavesAccent, 0.5f);
    }

    /// <summary>Adds lights that rise from the depth.</summary>
    public static void RisingGlints(this Scenery scenery, Vector3 low, Vector3 high, float rate)
    {
        var size = high - low;
        for (var depth = 0; depth < 3; depth++)
        {
            var glints = new SceneObject("Glints") { Transform = { Rotation = Quaternion.Euler(-90f, 0f, 0f) } }.Add<ParticleSystem>();
            glints.Transform.Position = (low + high) * 0.5f + Vector3.Down * (depth * 4f);
            glints.Shape = ParticleShape.Box(new Vector3(size.x, size.z, 0.2f));
            (glints.EmissionRate, glints.MaxParticles) = (rate / 3f, 80);
            (glints.StartSpeed, glints.StartLifetime) = (new ParticleNumber(0.12f, 0.4f), new ParticleNumber(4f, 8f));
            glints.StartSize = new ParticleNumber(0.05f, 0.13f);
            glints.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.3f, 1f), new CurveKey(1f, 0f));
            var pale = new Material("Level/DeepParticle") { Name = "Glint" };
            pale.SetColor("_TintColor", Color.Lerp(scenery.Palette.Foam, Color.White, 0.3f) * 1.5f);
            glints.Renderer.SharedMaterial = pale;
            glints.Object.Add<ParticleYPosColor>();
        }
    }
}
