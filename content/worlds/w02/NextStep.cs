using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// Makes the objective name the next step when the hero hasn't taken it for a while. Afterwards, the menus show the general objective
/// again. This only depends on the current situation, so nothing has to be saved.
/// </summary>
public sealed class NextStep : Component
{
    /// <summary>Seconds until the objective is replaced.</summary>
    private const float Patience = 14f;

    public Localization LOCALIZATION_objective;
    public Localization LOCALIZATION_step;

    /// <summary>Two opposite corners of the area in which the hero is before the step. Heights don't matter.</summary>
    public Vector3 low;
    public Vector3 high;

    /// <summary>The conditions under which the hero still has to take the step.</summary>
    public VariableCondition[] conditions = [];

    /// <summary>The items that the hero gets by taking the step.</summary>
    public InventoryItemType[] items = [];

    private float waited;

    private bool IsAhead => PlayerManager.PlayerExists && IsInside(PlayerManager.Position)
        && Array.TrueForAll(conditions, static condition => condition.IsConditionSatisfied)
        && !Array.Exists(items, static item => InventoryManager.Instance?.publicInventoryItems.Contains(item) == true);

    /// <param name="objective">The general objective. Only this one is replaced.</param>
    /// <param name="step">The text that names the next step.</param>
    public static NextStep Place(Localization objective, Localization step, Vector3 low, Vector3 high,
        params VariableCondition[] conditions)
    {
        var next = Machine.Part<NextStep>(null, $"Next step {step}");
        (next.LOCALIZATION_objective, next.LOCALIZATION_step) = (objective, step);
        (next.low, next.high, next.conditions) = (low, high, conditions);
        return next;
    }

    protected override void OnFrame()
    {
        var isAhead = IsAhead;
        waited = isAhead ? waited + Time.Delta : 0f;
        if (waited > Patience) Replace(LOCALIZATION_objective, LOCALIZATION_step, notify: true);
        else if (!isAhead) Replace(LOCALIZATION_step, LOCALIZATION_objective, notify: false);
    }

    private static void Replace(string current, string next, bool notify)
    {
        if (ObjectiveManager.Objective == current)
            ObjectiveManager.SetObjective(next, ObjectiveManager.Instance.objectiveProgress, notify, default);
    }

    private bool IsInside(Vector3 place) => place.x > low.x && place.x < high.x && place.z > low.z && place.z < high.z;
}
