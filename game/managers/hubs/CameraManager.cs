using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Gives access to the scene's camera and its image effects.</summary>
public sealed partial class CameraManager : Component
{
    private static readonly Singleton<CameraManager> Single = new(perScene: true, static manager => manager.Initialize());
    private static readonly List<PostProcessVolumeType> Markers = [];
    private static readonly int ImageEffectCount = Enum.GetValues<ImageEffectType>().Length;

    private readonly ShaderImageEffect?[] imageEffects = new ShaderImageEffect?[ImageEffectCount];
    private Camera? camera;
    private CameraController? controller;
    private Quaternion rotation = Quaternion.Identity;
    private Quaternion inverseRotation = Quaternion.Identity;
    private Quaternion flatRotation = Quaternion.Identity;
    private PostVolume? mainGlobalPostProcessVolume;
    private PostVolume? frontGlobalPostProcessVolume;
    private SceneObject? lightCasterCamera;

    public static CameraManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    /// <summary>Whether the scene has a camera. Doesn't create the manager.</summary>
    public static bool Exists => Single.Current?.camera.Exists() == true;

    public static Camera? Camera => Instance.camera.OrNull();
    public static new Transform? Transform => Camera?.Transform;
    public static CameraController? CameraController => Instance.controller.OrNull();

    /// <summary>
    /// The rotation that the camera had when it was registered. Not updated, so that later camera movements and shakes don't change the
    /// directions in which the player steers.
    /// </summary>
    public static Quaternion Rotation => Instance.rotation;

    public static Quaternion InverseRotation => Instance.inverseRotation;

    /// <summary>The camera's rotation without its tilt. Converts the direction of the stick to a direction in the level.</summary>
    public static Quaternion FlatRotation => Instance.flatRotation;

    /// <summary>The post-processing volume for the whole scene, or null if none is marked.</summary>
    public static PostVolume? MainGlobalPostProcessVolume =>
        Instance.Find(ref Instance.mainGlobalPostProcessVolume, PostProcessVolumeType.VolumeType.MainGlobal);

    public static PostVolume? FrontGlobalPostProcessVolume =>
        Instance.Find(ref Instance.frontGlobalPostProcessVolume, PostProcessVolumeType.VolumeType.FrontGlobal);

    /// <summary>The child object of the camera that draws the light mask.</summary>
    public static SceneObject? LightCasterCamera
    {
        get
        {
            var manager = Instance;
            if (!manager.lightCasterCamera.Exists()) manager.lightCasterCamera = Camera?.GetInChildren<LightCasterCamera>()?.Object;
            return manager.lightCasterCamera;
        }
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Registers an image effect. Only the latest of each type is available.</summary>
    public static void Register(ShaderImageEffect imageEffect)
    {
        var effects = Instance.imageEffects;
        if ((uint)imageEffect.type < (uint)effects.Length) effects[(int)imageEffect.type] = imageEffect;
    }

    public static ShaderImageEffect? GetImageEffect(ImageEffectType type)
    {
        var effects = Instance.imageEffects;
        return (uint)type < (uint)effects.Length ? effects[(int)type].OrNull() : null;
    }

    public void Register(Camera? camera)
    {
        this.camera = camera;
        if (!camera.Exists()) return;
        controller = camera.Get<CameraController>();
        rotation = camera.Transform.Rotation;
        inverseRotation = Quaternion.Inverse(rotation);
        flatRotation = Quaternion.LookRotation(camera.Transform.Forward.x0z());
    }

    public void RegisterMainGlobalPostProcessVolume(PostVolume? volume) => mainGlobalPostProcessVolume = volume;
    public void RegisterFrontGlobalPostProcessVolume(PostVolume? volume) => frontGlobalPostProcessVolume = volume;

    protected override void OnStart() => Single.Claim(this, "Camera Managers");

    private void Initialize()
    {
        Register(Camera.Main);
        base.Transform.SetParent(ManagerRoot.SceneRoot);
    }

    private PostVolume? Find(ref PostVolume? volume, PostProcessVolumeType.VolumeType type)
    {
        if (volume.Exists()) return volume;
        volume = null;
        SceneObject.FindAll(Markers);
        foreach (var marker in Markers)
            if (marker.volumeType == type) volume = marker.Get<PostVolume>();
        Markers.Clear();
        return volume;
    }
}
