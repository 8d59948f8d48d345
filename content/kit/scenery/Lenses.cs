using Engine;
using QuenbyCore.Rendering;

namespace Vimbrel.Content;

/// <summary>Adds full-screen effects to a room, in addition to the lookup table of its world. Create the room's camera first.</summary>
public static class Lenses
{
    /// <summary>Adds mist that drifts over everything between two heights.</summary>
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

    public static void HeatHaze(this Scenery scenery, float strength = 1f)
    {
        var haze = Eye(scenery).Object.Add<ShaderImageEffect>();
        (haze.material, haze.copySourceToMainTex) = (new Material("Effects/HeatHaze") { Name = "Heat" }, true);
        haze.material.SetFloat("_Strength", strength);
    }

    /// <summary>Gives the image the colours of a hand-coloured photograph: blue nights and golden lamps.</summary>
    public static void HandColoured(this Scenery scenery)
    {
        var eye = Eye(scenery);
        var lens = eye.Object.Add<ColorCorrectionMultiLookup>();
        lens.camera = eye;
        lens.cameraEvent = CameraEvent.AfterImageEffects;
        lens.lookupTexture = Glazes.HandColoured();
        (lens.material, lens.copyScreenBufferToMainTexture) = (new ShaderOrMaterial(new Material("Effects/ColorLookup")), true);
    }

    /// <summary>
    /// Blurs everything far in front of or behind the centre of the view, as in photographs of miniatures. The closer the camera, the
    /// stronger the effect.
    /// </summary>
    /// <param name="near">Size of the camera's view (half its height) at which the blur is strongest.</param>
    /// <param name="far">Size of the camera's view (half its height) from which on nothing is blurred.</param>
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
        size.camera = eye;
        size.minDistance = near;
        size.maxDistance = far;
        size.interpolatees = [softness];
    }

    internal static Camera Eye(Scenery scenery) => scenery.Sheets!.Transform.Parent!.Get<Camera>()!;
}
