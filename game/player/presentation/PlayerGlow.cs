using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>The hero's glow. It grows a little with each defeated boss, and shines at full strength for a moment after a fight.</summary>
public sealed class PlayerGlow : ErrorLessStateBehaviour
{
    public TInterpolator interpolator = null!;
    public MaterialFloatInterpolatee glowInterpolatee = null!;

    /// <summary>Strength of the glow at rest, by the number of defeated bosses.</summary>
    public float[] baseGlowStages = new float[3];

    public Variable[] trackedVars = [Variable.PlagueDefeated, Variable.SpiderQueenDefeated];

    public void Glow() => interpolator.OrNull()?.SetTarget(1f);
    public override void GetState(IWriter writer) => interpolator.GetState(writer);
    public override void SetState(IReader reader) => interpolator.SetState(reader);

    protected override void OnStart()
    {
        base.OnStart();
        SaveManager.OnPostLoad += FadeToBase;
        CombatManager.CombatChanged += OnCombatChanged;
        if (interpolator.Exists()) interpolator.OnStateChanged += OnInterpolated;
        else this.Error("The hero can't glow, because the field \"interpolator\" isn't set.");
    }

    protected override void OnDestroyed()
    {
        SaveManager.OnPostLoad -= FadeToBase;
        CombatManager.CombatChanged -= OnCombatChanged;
    }

    private void OnInterpolated(TInterpolator sender, TInterpolatorState state)
    {
        if (state == TInterpolatorState.ForwardReached) FadeToBase();
    }

    private void OnCombatChanged(CombatChangedEventArgs change)
    {
        if (!change.InCombat) Glow();
    }

    private void FadeToBase()
    {
        if (!interpolator.Exists()) return;
        var defeated = 0;
        foreach (var variable in trackedVars)
            if (VariableManager.Get(variable) != 0) defeated++;
        if (baseGlowStages.Length > 0) glowInterpolatee.originValue = baseGlowStages[Math.Min(defeated, baseGlowStages.Length - 1)];
        // The interpolator's current value is changed slightly, because an interpolator at rest doesn't update the material.
        interpolator.SetT(0.99f * interpolator.t + float.Epsilon);
        interpolator.SetTarget(0f);
    }
}
