using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Ribbons that trail from the boss's hands during his spin attack, and then stay behind and fade out.</summary>
public sealed class FearOfLossSpinTrails : Component
{
    public const string SpinState = "SpinAttack";

    public ControlledAnimator animator = null!;
    public DodgeTrail? trailTemplate;
    public Transform[] trailParents = [];
    public float trailFadeOutDuration = 0.6f;

    private readonly List<DodgeTrail> trailList = [];
    private readonly List<(DodgeTrail Trail, float End)> fading = [];

    protected override void OnStart()
    {
        animator.AddStateEnterListener(SpinState, HandleSpinEnter);
        animator.AddStateExitListener(SpinState, HandleSpinExit);
        PoolManager.PreAllocate(trailTemplate, trailParents.Length);
    }

    protected override void OnFrame()
    {
        for (var i = fading.Count - 1; i >= 0; i--)
        {
            if (Time.Now < fading[i].End) continue;
            if (fading[i].Trail.Exists()) PoolManager.Free(fading[i].Trail);
            fading.RemoveAt(i);
        }
    }

    private void HandleSpinEnter()
    {
        foreach (var parent in trailParents)
            if (DodgeTrail.AddDodgeTrail(trailTemplate, parent) is { } trail) trailList.Add(trail);
    }

    private void HandleSpinExit()
    {
        foreach (var trail in trailList)
        {
            trail.Transform.SetParent(null);
            trail.trail.OrNull()?.StopSmoothly(trailFadeOutDuration);
            fading.Add((trail, Time.Now + trailFadeOutDuration));
        }

        trailList.Clear();
    }
}
