using System.Collections.Generic;
using Engine;

/// <summary>Plays a single hissing sound for all gas clouds of a level, at the cloud nearest to the hero.</summary>
public sealed class GasCloudManager : Component
{
    private static readonly Vector3 FAR_AWAY = new(100000f, 100000f, 100000f);

    private static readonly Singleton<GasCloudManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<GasCloudManager>());

    public SceneObject? audioSourceTemplate;

    private readonly HashSet<PoisonGasCloud> activeGasClouds = [];
    private Transform? audioSource;
    private float audioSourceRadius;

    /// <summary>Null while the manager's template is loading.</summary>
    public static GasCloudManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>Distance at which the hissing can be heard.</summary>
    public static float AudioSourceRadius => Single.Current?.audioSourceRadius ?? 0f;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Sets whether a cloud can be heard.</summary>
    public static void SetActive(PoisonGasCloud cloud, bool active)
    {
        if (Instance is not { } manager) return;
        if (active) manager.activeGasClouds.Add(cloud);
        else manager.activeGasClouds.Remove(cloud);
    }

    protected override void OnStart() => Single.Claim(this, "Gas Cloud Managers");

    protected override void OnFrame()
    {
        if (!audioSource.Exists()) return;
        PoisonGasCloud? nearest = null;
        if (PlayerManager.PlayerExists)
            foreach (var cloud in activeGasClouds)
                if (cloud.Exists() && (nearest is null || Distance(cloud) < Distance(nearest))) nearest = cloud;
        audioSource.Position = nearest?.Position ?? FAR_AWAY;
    }

    private static float Distance(PoisonGasCloud cloud) => (cloud.Position - PlayerManager.Position).SqrLength;

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.SceneRoot);
        if (!audioSourceTemplate.Exists()) return;
        audioSource = audioSourceTemplate.Copy().Transform;
        audioSource.SetParent(Transform);
        audioSource.Position = FAR_AWAY;
        audioSourceRadius = audioSource.GetInChildren<AudioSource>(includeInactive: true)?.MaxDistance ?? 0f;
    }
}
