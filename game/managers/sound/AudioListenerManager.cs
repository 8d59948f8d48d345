using Engine;

/// <summary>Moves the game's audio listener with a target, usually a point determined by the camera.</summary>
public sealed class AudioListenerManager : Component
{
    private static readonly Singleton<AudioListenerManager> Single = new(perScene: false, static manager => manager.Initialize());

    private AudioListener? cachedAudioListener;
    private Transform? target;

    public static AudioListenerManager Instance => Single.Ensure()!;
    public static AudioListener AudioListener => Instance.cachedAudioListener!;
    public static Vector3 Position => Instance.Transform.Position;

    /// <summary>The object to follow. If it has been destroyed with its scene, the listener stays at the world's origin.</summary>
    public static Transform? Target
    {
        get => Instance.target.OrNull();
        set => Instance.target = value;
    }

    public static void EnsureExistence() => Single.Ensure();

    protected override void OnStart() => Single.Claim(this, "Audio Listener Managers");

    protected override void OnPhysicsStep()
    {
        if (target.Exists()) Transform.SetPlacement(target.Position, target.Rotation);
        else Transform.SetPlacement(default, Quaternion.Identity);
    }

    private void Initialize()
    {
        cachedAudioListener = Get<AudioListener>() ?? Object.Add<AudioListener>();
        Transform.SetParent(ManagerRoot.PersistentRoot);
    }
}
