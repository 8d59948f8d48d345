using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>A manager of which the whole run has one; it is made when somebody first asks for it.</summary>
public abstract class Manager<TSelf> : Component where TSelf : Manager<TSelf>
{
    private static readonly Singleton<TSelf> Single = new(perScene: false, static manager => manager.FullInitialize());

    public static TSelf Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public ManagerEnvironmentType EnvironmentType => ManagerEnvironmentType.Global;

    protected static TSelf? Existing => Single.Current;

    protected abstract void Initialize();

    protected override void OnStart()
    {
        if (Single.Claim((TSelf)this)) return;
        EngineLog.Warning($"Multiple {GetType().Name} in scene.", this);
        Object.Destroy();
    }

    private void FullInitialize()
    {
        Initialize();
        ManagerRoot.Add(Transform, EnvironmentType);
    }
}
