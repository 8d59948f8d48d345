/*
 * Gives each manager type one shared instance that Instance requests from Single, with
 * FullInitialize as its setup callback. A manager that starts in the scene claims the place in
 * OnStart, and if it is refused, it logs a warning and destroys its object.
 */
using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>Base class of managers that exist once per program run. The instance is created on first use.</summary>
public abstract class Manager<TSelf> : Component where TSelf : Manager<TSelf>
{
    private static readonly Singleton<TSelf> Single = new(perScene: false, static manager => manager.FullInitialize());

    public static TSelf Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public ManagerEnvironmentType EnvironmentType => ManagerEnvironmentType.Global;

    /// <summary>
    /// Unlike Instance, this doesn't ask for creation, so ScreenManager can unsubscribe without
    /// bringing a manager to life.
    /// </summary>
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
