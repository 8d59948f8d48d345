using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.LegacyManagers;

namespace QuenbyCore.Identifiable;

/// <summary>
/// A scene's registry: the objects by identifier, and the components whose state is saved, in order of registration. Destroyed with the
/// scene.
/// </summary>
public sealed class IdentifiableManager : Component
{
    private const int ExpectedStates = 4096;

    private static readonly Singleton<IdentifiableManager> Single = new(perScene: true, static manager => manager.Initialize());

    private Dictionary<short, IIdentifiable> identifiables = [];
    private List<StateBehaviour> stateBehaviours = [];

    static IdentifiableManager() => CleanStart.Register(static () => Registered = null);

    /// <summary>Raised when a component with saved state is registered, which can be long after its level was loaded.</summary>
    public static event Action<StateBehaviour>? Registered;

    public static IdentifiableManager Instance => Single.Ensure()!;

    /// <summary>The registered components whose state is saved; the registry's own list, not a copy.</summary>
    public static List<StateBehaviour> StateBehaviours => Instance.stateBehaviours;

    public static void EnsureExistence() => Single.Ensure();

    public static void Add(StateBehaviour identifiable)
    {
        var manager = Instance;
        if (!manager.TryRegister(identifiable)) return;
        manager.stateBehaviours.Add(identifiable);
        Registered?.Invoke(identifiable);
    }

    public static void Add(IIdentifiable identifiable) => Instance.TryRegister(identifiable);

    public static void Remove(StateBehaviour identifiable)
    {
        Instance.stateBehaviours.Remove(identifiable);
        Remove((IIdentifiable)identifiable);
    }

    public static void Remove(IIdentifiable identifiable) => Instance.identifiables.Remove(identifiable.Identifier);

    /// <summary>Returns the object with the given identifier if it has the type T. The object may have been destroyed.</summary>
    public static T? Get<T>(short identifier) where T : class =>
        Instance.identifiables.TryGetValue(identifier, out var found) ? found as T : null;

    public static T? Get<T>(Identifier identifier) where T : class => Get<T>((short)identifier);

    protected override void OnStart() => Single.Claim(this, "Identifiable Manager Managers");

    private void Initialize()
    {
        identifiables = [];
        stateBehaviours = new List<StateBehaviour>(ExpectedStates);
        ManagerRoot.Add(Transform, ManagerEnvironmentType.Scene);
    }

    private bool TryRegister(IIdentifiable identifiable)
    {
        var identifier = identifiable.Identifier;
        if (identifier is (short)Identifier.Error or (short)Identifier.Ignore or (short)Identifier.None) return false;
        // If two objects have the same identifier, the first one keeps it until it is destroyed.
        if (identifiables.TryGetValue(identifier, out var holder) && Liveness.IsAlive(holder)) return false;
        identifiables[identifier] = identifiable;
        return true;
    }
}
