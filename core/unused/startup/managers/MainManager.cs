using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Managers;

/// <summary>The core's managers. Each one is a copy of its template and is found by its exact type.</summary>
public sealed class MainManager : DataAsset
{
    public const string MAIN_MANAGER_RELATIVE_PATH = "MainManager/MainManager.asset";
    public const string MANAGER_BUNDLE_NAME = "managers";

    public List<Manager> managerList = [];

    private static MainManager? instance;
    private Dictionary<Type, Manager> initializedManagers = [];

    static MainManager() => CleanStart.Register(static () => instance = null);

    public event Action? ManagersInitialized;

    /// <summary>The current instance; null before the start-up has initialized one.</summary>
    public static MainManager? Instance
    {
        get => instance.OrNull();
        set => instance = value;
    }

    /// <summary>Starts the managers. Destroys this instance if another one is already running.</summary>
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

    /// <summary>Returns the running manager of exactly the given type.</summary>
    public T? GetManager<T>() where T : Manager => initializedManagers.GetValueOrDefault(typeof(T)) as T;
}
