using Engine;
using QuenbyCore.Rendering;

namespace Vimbrel.Content;

/// <summary>Adds magnifying lenses that enlarge what is behind them.</summary>
public static class ReadingGlasses
{
    /// <summary>
    /// Adds a reading glass on a brass arm, which enlarges characters that walk below it. Create the room's camera first.
    /// </summary>
    /// <param name="foot">Position of the stand.</param>
    /// <param name="glass">Centre of the lens, relative to the stand.</param>
    public static void ReadingGlass(this Scenery scenery, Vector3 foot, Vector3 glass, float radius)
    {
        var (brass, dark) = (scenery.Palette.Gold, Color.Lerp(scenery.Palette.Gold, scenery.Palette.Wood, 0.6f));
        var facing = Views.Rotation * Quaternion.Euler(-90f, 0f, 0f);
        var elbow = new Vector3(0f, glass.y + 0.25f, 0f);
        var rim = glass + ((elbow - glass) with { z = 0f }).Normalized * radius;
        var card = new Card { Fineness = 0.5f }.Paint(dark).Cone(12, 0.42f, 0.34f, 0f, 0.12f)
            .Paint(brass).Cone(12, 0.30f, 0.08f, 0.12f, 0.24f)
            .Cone(8, 0.07f, 0.06f, 0.24f, elbow.y).Beam(elbow, rim, 0.1f).At(elbow, Quaternion.Identity).Cone(8, 0.12f, 0.12f, -0.1f, 0.1f)
            .At(glass - Views.Rotation * Vector3.Back * 0.03f, facing).Paint(dark).Ring(radius * 0.97f, radius * 1.16f)
            .At(glass, facing).Paint(brass).Ring(radius * 0.97f, radius * 1.09f).At(0f, 0f, 0f);
        var stand = scenery.Place("Reading glass", card, foot);
        scenery.Solid(stand, new Vector3(-0.35f, 0f, -0.35f), new Vector3(0.35f, 1f, 0.35f));

        var lens = stand.Below("Lens", glass);
        (lens.Layer, lens.Transform.LocalRotation) = (GameLayers.Glass, Views.Rotation);
        lens.Add<MeshFilter>().SharedMesh = Backdrops.Square("Lens", radius);
        lens.Add<MeshRenderer>().SharedMaterial = new Material("Level/Glass") { Name = "Lens" };
        lens.Add<SeenThrough>().behind = Behind(Lenses.Eye(scenery));
    }

    /// <summary>
    /// Adds a camera that renders only glass, after the main camera, so that the glass can show an enlarged part of the finished image.
    /// </summary>
    private static FrameBufferToGlobalTex Behind(Camera eye)
    {
        eye.LayerMask &= ~(1 << GameLayers.Glass);
        var last = eye.Object.Below("Eye for glass").Add<Camera>();
        last.Orthographic = true;
        last.OrthographicSize = eye.OrthographicSize;
        last.Near = eye.Near;
        last.Far = eye.Far;
        last.LayerMask = 1 << GameLayers.Glass;
        last.Clear = CameraClear.Nothing;
        last.Order = eye.Order + 1f;
        last.Object.Add<CamZoomMirror>();
        var behind = eye.Object.Add<FrameBufferToGlobalTex>();
        behind.camera = eye;
        behind.cameraEvent = CameraEvent.AfterImageEffects;
        behind.globalTextureName = "_BEHINDGLASS";
        return behind;
    }
}
