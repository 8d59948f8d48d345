using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Stores the player's objective. Objectives are numbered in story order, and an earlier one never replaces a later one.</summary>
public sealed class ObjectiveManager : Component, IState, IStateClearable
{
    /// <summary>Value in saves if there is no objective.</summary>
    internal const string NoObjective = "INVALID";

    public Localization LOCALIZATION_objective;

    /// <summary>The id of the objective's text in an older format.</summary>
    public LocalizationID objective;

    public short objectiveProgress;
    public ObjectiveData latestObjectiveData;

    private static readonly Singleton<ObjectiveManager> Single = new(perScene: false, static manager => manager.Initialize());

    private readonly SafeAction<string, bool, ObjectiveData> onObjectiveChanged = new();

    public static ObjectiveManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    /// <summary>The text id of the objective, or an empty string if there is none.</summary>
    public static string Objective => Instance.LOCALIZATION_objective;

    /// <summary>Raised with the objective's text id, whether it is new to the player, and how it is shown.</summary>
    public static event Action<string, bool, ObjectiveData> OnObjectiveChanged
    {
        add => Instance.onObjectiveChanged.Subscribe(value);
        remove => Single.Current?.onObjectiveChanged.Unsubscribe(value);
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Sets the objective. Returns false if the current one is later in the story.</summary>
    public static bool SetObjective(string objective, short objectiveProgress, bool notify, ObjectiveData data) =>
        Instance.SetObjectiveInternal(objective, objectiveProgress, notify, data);

    public void GetState(IWriter writer)
    {
        latestObjectiveData.GetState(writer);
        writer.Write(LOCALIZATION_objective.IsNullOrEmpty ? NoObjective : LOCALIZATION_objective.ToString());
        writer.Write(objectiveProgress);
    }

    public void SetState(IReader reader)
    {
        latestObjectiveData.SetState(reader);
        LOCALIZATION_objective = reader.ReadString();
        objectiveProgress = reader.ReadInt16();
    }

    public void ClearState()
    {
        objectiveProgress = 0;
        objective = LocalizationID.EMPTY;
        LOCALIZATION_objective = "";
        latestObjectiveData = default;
    }

    protected override void OnStart()
    {
        if (Single.Claim(this, "Objective Managers")) SaveManager.OnPostLoad += OnPostLoad;
    }

    private bool SetObjectiveInternal(string objective, short objectiveProgress, bool notify, ObjectiveData data)
    {
        if (objectiveProgress < this.objectiveProgress) return false;
        latestObjectiveData = data;
        LOCALIZATION_objective = objective;
        this.objectiveProgress = objectiveProgress;
        onObjectiveChanged.Invoke(LOCALIZATION_objective, notify, data);
        AnalyticsManager.SendEvent(Analytic.GameProgress, ("progress", objectiveProgress));
        return true;
    }

    // Updates the interface after loading a save, without announcing the objective as a new one.
    private void OnPostLoad() => onObjectiveChanged.Invoke(LOCALIZATION_objective, false, latestObjectiveData);

    private void Initialize()
    {
        objective = LocalizationID.EMPTY;

        // Starts with the lowest possible number, so that the first objective is accepted regardless of its own number.
        objectiveProgress = short.MinValue;
        Transform.SetParent(ManagerRoot.PersistentRoot);
    }
}
