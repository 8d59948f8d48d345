using Engine;
using QuenbyCore.Utility;

/// <summary>Gives access to the hero's companion in the active scene.</summary>
public sealed class CompanionManager : Component
{
    public const string COMPANION_TAG = "Companion";

    private static readonly Singleton<CompanionManager> Single = new(perScene: true, static manager => manager.Initialize());

    private CompanionNavigation? companionNavigation;
    private CompanionTalk? companionTalk;
    private CompanionPlayerAvoidance? playerAvoidance;

    public static CompanionManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static CompanionNavigation? Navigation => Instance.companionNavigation.OrNull();
    public static CompanionTalk? Talk => Instance.companionTalk.OrNull();
    public static CompanionPlayerAvoidance? PlayerAvoidance => Instance.playerAvoidance.OrNull();

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Moves the companion to the hero, at an optional offset.</summary>
    public static void Warp(Vector3? offset = null) => Navigation?.Warp(offset);

    public void Register(SceneObject? companion)
    {
        companionNavigation = companion.OrNull()?.Get<CompanionNavigation>();
        companionTalk = companion.OrNull()?.Get<CompanionTalk>();
        playerAvoidance = companion.OrNull()?.Get<CompanionPlayerAvoidance>();
        if (!companion.Exists()) this.Error("Missing companion!");
    }

    protected override void OnStart() => Single.Claim(this, "Companion Managers");

    private void Initialize()
    {
        // At the beginning of the game, the hero has no companion yet.
        if (SceneObjectUtility.FindWithTagInCurrentScene(COMPANION_TAG) is { } companion) Register(companion);
        Transform.SetParent(ManagerRoot.SceneRoot, keepWorldPlacement: false);
    }
}
