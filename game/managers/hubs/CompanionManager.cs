using Engine;
using QuenbyCore.Utility;

/// <summary>The way to the hero's companion in the active scene.</summary>
public sealed class CompanionManager : Component
{
    public const string COMPANION_TAG = "Companion";

    private static readonly Singleton<CompanionManager> Single = new(perScene: true, static manager => manager.Initialize());

    private CompanionTalk? companionTalk;

    public static CompanionManager Instance => Single.Ensure()!;
    public static CompanionTalk? Talk => Instance.companionTalk.OrNull();

    public static void EnsureExistence() => Single.Ensure();

    public void Register(SceneObject? companion)
    {
        if (companion.Exists()) companionTalk = companion.Get<CompanionTalk>();
        else this.Error("Missing companion!");
    }

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        Log.WarningNoContext("Multiple Companion Managers in scene.");
        Destroy();
    }

    private void Initialize()
    {
        Register(SceneObjectUtility.FindWithTagInCurrentScene(COMPANION_TAG));
        Transform.SetParent(ManagerRoot.SceneRoot, keepWorldPlacement: false);
    }
}
