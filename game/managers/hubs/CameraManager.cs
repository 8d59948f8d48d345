using System.Collections.Generic;
using Engine;

/// <summary>Knows the scene's camera and what lies over its picture.</summary>
public sealed partial class CameraManager : Component
{
    private static readonly Singleton<CameraManager> Single = new(perScene: true, static manager => manager.Initialize());
    private static readonly List<PostProcessVolumeType> Markers = [];

    private PostVolume? mainGlobalPostProcessVolume;
    private PostVolume? frontGlobalPostProcessVolume;

    public static CameraManager Instance => Single.Ensure()!;

    /// <summary>The volume over the whole scene, and the one before everything; nothing when the scene marks none.</summary>
    public static PostVolume? MainGlobalPostProcessVolume => Instance.Find(ref Instance.mainGlobalPostProcessVolume, PostProcessVolumeType.VolumeType.MainGlobal);

    public static PostVolume? FrontGlobalPostProcessVolume => Instance.Find(ref Instance.frontGlobalPostProcessVolume, PostProcessVolumeType.VolumeType.FrontGlobal);

    public static void EnsureExistence() => Single.Ensure();

    public void RegisterMainGlobalPostProcessVolume(PostVolume? volume) => mainGlobalPostProcessVolume = volume;
    public void RegisterFrontGlobalPostProcessVolume(PostVolume? volume) => frontGlobalPostProcessVolume = volume;

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        this.Warning("Multiple Camera Managers in scene.");
        Destroy();
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);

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
