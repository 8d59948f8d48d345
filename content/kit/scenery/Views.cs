using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>How the stage is seen: without perspective, from above, with a little glow and darker corners.</summary>
public static class Views
{
    /// <summary>How far one looks down.</summary>
    public const float Pitch = 36f;

    /// <summary>From the eye to the middle of what it sees.</summary>
    internal const float Distance = 42f;

    public static Quaternion Rotation { get; } = Quaternion.Euler(Pitch, 0f, 0f);

    /// <summary>Where an eye has to be to have a point in the middle of its picture.</summary>
    public static Vector3 PlaceFor(Vector3 middle) => middle - Rotation * Vector3.Forward * Distance;

    /// <summary>The level's camera: follows the hero and shows so many units above and below him.</summary>
    public static CameraController Eye(this Scenery scenery, Figure hero, float halfHeight) =>
        scenery.Eye(hero.Point(HeroRig.Ahead), hero.Object.Transform.Position, halfHeight);

    /// <summary>The same, but never so far to the front that what lies before the ground fills the picture.</summary>
    public static CameraController Eye(this Scenery scenery, Figure hero, float halfHeight, float front) =>
        scenery.Eye(hero, halfHeight, new Vector3(-1000f, -1000f, front), new Vector3(1000f, 1000f, 1000f));

    /// <summary>The same for levels that want to be seen as a whole: the middle of the view stays
    /// between two places, or where it is.</summary>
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

    /// <summary>Looks at one place, whether there is a hero or not.</summary>
    public static CameraController Eye(this Scenery scenery, Vector3 middle, float halfHeight) =>
        scenery.Eye(new SceneObject("Middle") { Transform = { Position = middle } }.Transform, middle, halfHeight);

    private static CameraController Eye(this Scenery scenery, Transform target, Vector3 middle, float halfHeight)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.SetPlacement(PlaceFor(middle), Rotation);
        (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) = (true, halfHeight, 1f, 90f);
        camera.ClearColor = scenery.Palette.Sky[^1];
        // The controller knows them by this name.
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
        // Nothing that stands before the stage moves them.
        controller.audioListenerTargetCollisions = 0;
        // Levels name the height that one sees.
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

    /// <summary>A little glow, and darker corners; as the player has set the picture.</summary>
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
        // Without colours while the item wheel is open.
        profile.Add<VimbrelPostGreyscale>().enabled.Override(true);
        Hang(profile, "Volume", PostProcessVolumeType.VolumeType.MainGlobal);

        var front = DataAsset.Create<PostProfile>();
        var corners = front.Add<VimbrelPostVignette>();
        corners.enabled.Override(true);
        corners.vignetteTexture.Override(Corners());
        corners.mainColor.Override(Color.Lerp(scenery.Palette.Sky[^1], Color.Black, 0.45f));
        // Embers: by day and by night one sees that somebody fights him.
        corners.combatColor.Override(new Color(0.42f, 0.15f, 0.03f));
        Hang(front, "Front volume", PostProcessVolumeType.VolumeType.FrontGlobal);
    }

    private static void Hang(PostProfile profile, string name, PostProcessVolumeType.VolumeType type)
    {
        var volume = new SceneObject(name).Add<PostVolume>();
        volume.Profile = profile;
        volume.Object.Add<PostProcessVolumeType>().volumeType = type;
    }

    /// <summary>Clear in the middle, denser towards the corners.</summary>
    private static Texture2D Corners() => PaintedTexture.Fade("Corners", static (x, y) =>
    {
        var away = Math.Clamp((MathF.Sqrt(x * x + y * y) - 0.75f) / 0.7f, 0f, 1f);
        return away * away * 0.75f;
    });
}
