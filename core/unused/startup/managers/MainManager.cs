using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Managers;

/// <summary>The list of the core's services. Each runs as a copy of its template and is found by its exact type.</summary>
public sealed class MainManager : DataAsset
{
    public const string MAIN_MANAGER_RELATIVE_PATH = "MainManager/MainManager.asset";
    public const string MANAGER_BUNDLE_NAME = "managers";

    public List<Manager> managerList = [];

    private static MainManager? instance;
    private Dictionary<Type, Manager> initializedManagers = [];

    static MainManager() => CleanStart.Register(static () => instance = null);

    /// <summary>Raised once, when every listed manager runs.</summary>
    public event Action? ManagersInitialized;

    /// <summary>Nothing before the start-up has initialised one.</summary>
    public static MainManager? Instance
    {
        get => instance.OrNull();
        set => instance = value;
    }

    /// <summary>Starts the managers; a second list destroys itself.</summary>
    public void Initialize()
    {
        if (Instance is { } running)
        {
            if (!ReferenceEquals(running, this)) Destroy();
            return;
        }

        Instance = this;
        initializedManagers = [];
        foreach (var template in managerList)
        {
            var manager = template.Copy();
            manager.Initialize();
            initializedManagers.Add(manager.GetType(), manager);
        }

        ManagersInitialized?.Invoke();
    }

    /// <summary>The running manager of exactly this type.</summary>
    public T? GetManager<T>() where T : Manager => initializedManagers.GetValueOrDefault(typeof(T)) as T;
}
