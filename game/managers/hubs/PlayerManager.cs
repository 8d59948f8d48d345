using Engine;
using QuenbyCore.Utility;

/// <summary>The way to the hero of the active scene, for everyone who needs him.</summary>
public sealed class PlayerManager : Component
{
    public const string PLAYER_TAG = "Player";

    private static readonly Singleton<PlayerManager> Single = new(perScene: true, static manager => manager.Initialize());

    private SceneObject? playerObject;
    private Transform? transform;
    private PlayerHealth? health;
    private PlayerTalk? talk;
    private PlayerState state;

    public static PlayerManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static bool IsManagerLoaded => HasInstance;
    public static bool PlayerExists => Instance.playerObject.Exists();
    public static bool PlayerManagerAndPlayerExists => IsManagerLoaded && PlayerExists;

    public static SceneObject? SceneObject => Instance.playerObject.OrNull();
    public static new Transform? Transform => Instance.transform.OrNull();
    public static PlayerHealth? Health => Instance.health.OrNull();
    public static PlayerTalk? Talk => Instance.talk.OrNull();
    public static PlayerState State => Instance.state;

    /// <summary>The layer of the hero's object.</summary>
    public static int Layer => SceneObject?.Layer ?? Layers.Player;

    public static Vector3 Position
    {
        get => Transform?.Position ?? default;
        set
        {
            if (Transform is { } hero) hero.Position = value;
        }
    }

    public static Quaternion Rotation
    {
        get => Transform?.Rotation ?? Quaternion.Identity;
        set
        {
            if (Transform is { } hero) hero.Rotation = value;
        }
    }

    public static Vector3 Forward => Transform?.Forward ?? Vector3.Forward;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>True for the hero and everything on him.</summary>
    public static bool IsPlayer(Transform? other)
    {
        if (Transform is not { } hero) return false;
        for (var at = other.OrNull(); at is not null; at = at.Parent)
            if (ReferenceEquals(at, hero)) return true;
        return false;
    }

    public static bool IsPlayer(Component? other) => other.Exists() && IsPlayer(other.Transform);
    public static bool IsPlayer(SceneObject? other) => other.Exists() && IsPlayer(other.Transform);

    /// <summary>True when all the given flags are set.</summary>
    public static bool InState(PlayerState state) => (Instance.state & state) == state;

    public void SetState(PlayerState state) => this.state = state;

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        Log.WarningNoContext("Multiple Player Managers in scene.");
        Destroy();
    }

    private void Initialize()
    {
        playerObject = SceneObjectUtility.FindWithTagInCurrentScene(PLAYER_TAG);
        transform = playerObject?.Transform;
        health = playerObject?.GetInChildren<PlayerHealth>(includeInactive: true);
        talk = playerObject?.Get<PlayerTalk>();
        base.Transform.SetParent(ManagerRoot.SceneRoot);
    }
}
