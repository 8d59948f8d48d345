using Engine;
using QuenbyCore.Rendering;

namespace Vimbrel.Content;

/// <summary>What lies over a room's whole picture besides its world's glaze. Once the room has its eye.</summary>
public static class Lenses
{
    /// <summary>Mist that drifts over all that lies low.</summary>
    public static void GroundMist(this Scenery scenery, float low, float high, Color color)
    {
        var eye = Eye(scenery);
        eye.Object.Add<SetCameraDepthMode>().camera = eye;
        eye.Object.Add<Cam2World>().camera = eye;
        var mist = new Material("Effects/GroundMist") { Name = "Mist", Color = color };
        mist.SetFloat("_Low", low);
        mist.SetFloat("_High", high);
        eye.Object.Add<PostProcessDepthGrayscale>().mat = mist;
    }

    /// <summary>The air shimmers.</summary>
    public static void HeatHaze(this Scenery scenery, float strength = 1f)
    {
        var haze = Eye(scenery).Object.Add<ShaderImageEffect>();
        (haze.material, haze.copySourceToMainTex) = (new Material("Effects/HeatHaze") { Name = "Heat" }, true);
        haze.material.SetFloat("_Strength", strength);
    }

    /// <summary>Night is blue and lamps are gold, as in old photographs that were coloured by hand.</summary>
    public static void HandColoured(this Scenery scenery)
    {
        var eye = Eye(scenery);
        var lens = eye.Object.Add<ColorCorrectionMultiLookup>();
        (lens.camera, lens.cameraEvent, lens.lookupTexture) = (eye, CameraEvent.AfterImageEffects, Glazes.HandColoured());
        (lens.material, lens.copyScreenBufferToMainTexture) = (new ShaderOrMaterial(new Material("Effects/ColorLookup")), true);
    }

    /// <summary>As a lens close to small things sees them: what lies far before or behind the middle is soft, the more so the closer
    /// the eye.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="near">The half height of a picture in which nothing is softer.</param>
    /// <param name="far">That of one in which all is sharp.</param>
    public static void Miniature(this Scenery scenery, float near, float far)
    {
        var eye = Eye(scenery);
        eye.Object.Add<TurnOnDepthBuffer>();
        var lens = eye.Object.Add<ShaderImageEffect>();
        (lens.material, lens.copySourceToMainTex) = (new Material("Effects/Miniature") { Name = "Miniature" }, true);
        lens.cameraEvent = CameraEvent.BeforeImageEffects;
        var copy = eye.Object.Add<ShaderRenderToTextureCommandBuffer>();
        (copy.camera, copy.material) = (eye, new ShaderOrMaterial(new Material("Effects/Soften") { Name = "Soft" }));
        var softness = eye.Object.Add<Softness>();
        (softness.lens, softness.copy) = (lens, copy);
        var size = eye.Object.Add<CameraSizeToValue>();
        (size.camera, size.minDistance, size.maxDistance, size.interpolatees) = (eye, near, far, [softness]);
    }

    internal static Camera Eye(Scenery scenery) => scenery.Sheets!.Transform.Parent!.Get<Camera>()!;
}
