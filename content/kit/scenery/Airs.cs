using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Fills the camera's view with the particles of a world's air, which don't move with the camera.</summary>
internal static class Airs
{
    /// <summary>Distance in metres from the camera to the middle of the stage.</summary>
    private const float Depth = 38f;

    public static void Fill(Scenery scenery, Camera camera, float halfHeight)
    {
        var palette = scenery.Palette;
        if (palette.Air == Air.Clear) return;
        var motes = new SceneObject("Air").Add<ParticleSystem>();
        motes.Transform.SetParent(camera.Transform, keepWorldPlacement: false);
        motes.Transform.LocalPosition = Vector3.Forward * Depth;
        // The emitter's forward axis points upwards on the screen, in the direction in which the particles start.
        motes.Transform.LocalRotation = Quaternion.Euler(-90f, 0f, 0f);
        var area = new Vector3(halfHeight * 4.4f, 6f, halfHeight * 2.6f);
        motes.Space = ParticleSpace.World;
        motes.Shape = ParticleShape.Box(area);
        motes.MaxParticles = 120;
        (motes.StartLifetime, motes.StartRotation) = (new ParticleNumber(6f, 11f), new ParticleNumber(0f, 360f));
        motes.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.2f, 1f), new CurveKey(0.75f, 1f), new CurveKey(1f, 0f));
        var (color, other, size, speed, turn, density) = palette.Air switch
        {
            Air.Pollen => (palette.Gold, Color.Lerp(palette.Foam, Color.White, 0.5f), 0.07f, 0.16f, 40f, 0.09f),
            Air.Filings => (palette.Gold * 1.2f, palette.Window, 0.055f, 0.20f, 220f, 0.07f),
            Air.Glimmer => (palette.Foam * 1.5f, palette.LeavesAccent * 1.4f, 0.06f, 0.10f, 0f, 0.07f),
            _ => (palette.Lamp * 1.5f, palette.Window * 1.3f, 0.05f, 0.28f, 60f, 0.05f),
        };
        (motes.StartColor, motes.StartSize) = (new ParticleColor(color, other), new ParticleNumber(size * 0.6f, size * 1.3f));
        (motes.StartSpeed, motes.AngularVelocity) = (new ParticleNumber(speed * 0.3f, speed), new ParticleNumber(-turn, turn));
        motes.EmissionRate = area.x * area.z * density * 0.25f;
        motes.Renderer.SharedMaterial = palette.Air == Air.Filings
            ? CutPaper.Material("Filing", static (x, y) => Math.Min(0.35f - MathF.Abs(y), 0.9f - MathF.Abs(x)))
            : CutPaper.Material("Mote", static (x, y) => 0.9f - MathF.Sqrt(x * x + y * y));
    }
}
