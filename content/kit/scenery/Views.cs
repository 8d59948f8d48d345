using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>How the stage is seen: without perspective, from above, with a little glow and darker corners.</summary>
public static class Views
{
    /// <summary>How far one looks down.</summary>
    public const float Pitch = 36f;

    private const float Distance = 42f;

    public static Quaternion Rotation { get; } = Quaternion.Euler(Pitch, 0f, 0f);

    /// <summary>Where an eye has to be to have a point in the middle of its picture.</summary>
    public static Vector3 PlaceFor(Vector3 middle) => middle - Rotation * Vector3.Forward * Distance;

    /// <summary>The level's camera, which shows so many units above and below its middle.</summary>
    public static Camera Eye(this Scenery scenery, Vector3 middle, float halfHeight)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.SetPlacement(PlaceFor(middle), Rotation);
        (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) = (true, halfHeight, 1f, 90f);
        camera.ClearColor = scenery.Palette.Sky[^1];
        camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
        camera.Object.Add<AudioListener>();

        var profile = DataAsset.Create<PostProfile>();
        var glow = profile.Add<VimbrelPostGlow>();
        glow.enabled.Override(true);
        glow.intensity.Override(3f);
        var corners = profile.Add<VimbrelPostVignette>();
        corners.enabled.Override(true);
        corners.vignetteTexture.Override(Corners());
        corners.mainColor.Override(Color.Lerp(scenery.Palette.Sky[^1], Color.Black, 0.45f));
        var volume = new SceneObject("Volume").Add<PostVolume>();
        volume.Profile = profile;
        volume.Object.Add<PostProcessVolumeType>().volumeType = PostProcessVolumeType.VolumeType.MainGlobal;
        return camera;
    }

    /// <summary>Clear in the middle, denser towards the corners.</summary>
    private static Texture2D Corners()
    {
        const int size = 64;
        var picture = new Texture2D(size, size) { Name = "Corners", Wrap = TextureWrap.Clamp };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                float u = (x + 0.5f) / size * 2f - 1f, v = (y + 0.5f) / size * 2f - 1f;
                var away = Math.Clamp((MathF.Sqrt(u * u + v * v) - 0.75f) / 0.7f, 0f, 1f);
                picture.SetPixel(x, y, new Color(1f, 1f, 1f, away * away * 0.75f));
            }
        }

        return picture;
    }
}
