using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Creates the camera of a room: an orthographic view from above, with a slight glow and darker corners.</summary>
public static class Views
{
    /// <summary>Angle in degrees by which the camera looks down.</summary>
    public const float Pitch = 36f;

    /// <summary>Distance in metres from the camera to the centre of its view.</summary>
    internal const float Distance = 42f;

    public static Quaternion Rotation { get; } = Quaternion.Euler(Pitch, 0f, 0f);

    /// <summary>Returns the camera position at which a point is in the centre of the view.</summary>
    public static Vector3 PlaceFor(Vector3 middle) => middle - Rotation * Vector3.Forward * Distance;

    /// <summary>Creates a camera that follows the hero. It shows the given number of metres above and below him.</summary>
    public static CameraController Eye(this Scenery scenery, Figure hero, float halfHeight) =>
        scenery.Eye(hero.Point(HeroRig.Ahead), hero.Object.Transform.Position, halfHeight);

    /// <summary>
    /// Creates a camera that follows the hero. The centre of its view never gets in front of the given z coordinate, so that the area in
    /// front of the ground stays hidden.
    /// </summary>
    public static CameraController Eye(this Scenery scenery, Figure hero, float halfHeight, float front) =>
        scenery.Eye(hero, halfHeight, new Vector3(-1000f, -1000f, front), new Vector3(1000f, 1000f, 1000f));

    /// <summary>
    /// Creates a camera that follows the hero while the centre of its view stays between two points. With a single point, the camera
    /// doesn't move.
    /// </summary>
    public static CameraController Eye(this Scenery scenery, Figure hero, float halfHeight, Vector3 from, Vector3? to = null,
        float margin = 0.5f)
    {
        var gaze = new SceneObject("Gaze").Add<Gaze>();
        (gaze.hero, gaze.ahead) = (hero.Object.Transform, hero.Point(HeroRig.Ahead));
        gaze.margin = margin;
        (gaze.from, gaze.to) = (Vector3.Min(from, to ?? from), Vector3.Max(from, to ?? from));
        var middle = Vector3.Min(Vector3.Max(gaze.hero.Position, gaze.from), gaze.to);
        var controller = scenery.Eye(gaze.Transform, middle, halfHeight);
        gaze.eye = controller.Get<Camera>()!;
        return controller;
    }

    /// <summary>Creates a camera that looks at a fixed point and doesn't need a hero.</summary>
    public static CameraController Eye(this Scenery scenery, Vector3 middle, float halfHeight) =>
        scenery.Eye(new SceneObject("Middle") { Transform = { Position = middle } }.Transform, middle, halfHeight);

    private static CameraController Eye(this Scenery scenery, Transform target, Vector3 middle, float halfHeight)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.SetPlacement(PlaceFor(middle), Rotation);
        camera.Orthographic = true;
        camera.OrthographicSize = halfHeight;
        camera.Near = 1f;
        camera.Far = 90f;
        camera.ClearColor = scenery.Palette.Sky[^1];
        // The camera controller finds the listener by this name.
        var ears = new SceneObject("AudioListenerTarget").Add<Ears>();
        ears.Transform.SetParent(camera.Transform, keepWorldPlacement: false);
        (ears.eye, ears.Transform.LocalPosition) = (camera, Vector3.Forward * (Distance - Ears.Before));
        AddEffects(scenery, camera);
        Airs.Fill(scenery, camera, halfHeight);
        scenery.Sheets = Sheets.Hang(camera, halfHeight);
        Sheets.Fill(scenery.Sheets, scenery.Palette);

        var controller = camera.Object.Add<CameraController>();
        camera.Object.Add<DebugCameraAffectors>();
        camera.Object.Add<ScreenshotCreator>().resolutionMultiplier = 2;
        // The camera controller must not move the listener to avoid obstacles.
        controller.audioListenerTargetCollisions = 0;
        // No margin, because the given height is the exact size of the view.
        controller.orthographicSizeAddition = 0f;
        (controller.spinChargeZoomOrthographicOffset, controller.spinChargeZoomDurationForward) = (1f, 1.1f);
        (controller.finalAttackZoomOrthographicOffset, controller.finalAttackZoomDurationBack) = (-0.4f, 0.5f);

        var usual = controller.defaultBehaviour;
        usual.target = new CameraTarget
        {
            targets = [target],
            targetOffsetHasValue = true,
            targetOffset = PlaceFor(Vector3.Zero),
            orthoGraphicSizeHasValue = true,
            orthographicSize = halfHeight,
        };
        (usual.moveSmoothTime, usual.moveSpeed) = (0.3f, 10f);
        (usual.zoomSmoothTime, usual.zoomSpeed) = (0.45f, 10f);
        return controller;
    }

    /// <summary>Adds a slight glow, a colour lookup table and darker corners, as far as the player's settings allow.</summary>
    internal static void AddEffects(Scenery scenery, Camera camera)
    {
        camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
        camera.Object.Add<GraphicsConfigurationController>();
        var profile = DataAsset.Create<PostProfile>();
        var glow = profile.Add<VimbrelPostGlow>();
        glow.enabled.Override(true);
        glow.intensity.Override(3f);
        var glaze = profile.Add<VimbrelPostLUT>();
        glaze.enabled.Override(true);
        glaze.lookupTexture.Override(Glazes.Mix(scenery.Palette));
        // This effect removes the colours of the image while the inventory is open.
        profile.Add<VimbrelPostGreyscale>().enabled.Override(true);
        Hang(profile, "Volume", PostProcessVolumeType.VolumeType.MainGlobal);

        var front = DataAsset.Create<PostProfile>();
        var corners = front.Add<VimbrelPostVignette>();
        corners.enabled.Override(true);
        corners.vignetteTexture.Override(Corners());
        corners.mainColor.Override(Color.Lerp(scenery.Palette.Sky[^1], Color.Black, 0.45f));
        // In fights, the dark corners turn ember red, which is visible by day and at night.
        corners.combatColor.Override(new Color(0.42f, 0.15f, 0.03f));
        Hang(front, "Front volume", PostProcessVolumeType.VolumeType.FrontGlobal);
    }

    private static void Hang(PostProfile profile, string name, PostProcessVolumeType.VolumeType type)
    {
        var volume = new SceneObject(name).Add<PostVolume>();
        volume.Profile = profile;
        volume.Object.Add<PostProcessVolumeType>().volumeType = type;
    }

    /// <summary>Creates a texture that is transparent in the middle and denser towards the corners.</summary>
    private static Texture2D Corners() => PaintedTexture.Fade("Corners", static (x, y) =>
    {
        var away = Math.Clamp((MathF.Sqrt(x * x + y * y) - 0.75f) / 0.7f, 0f, 1f);
        return away * away * 0.75f;
    });
}
