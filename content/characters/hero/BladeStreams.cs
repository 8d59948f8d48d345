using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds a paper ribbon to the sword during strong attacks: red for the third attack of a combo, gold for the charged attack.
/// </summary>
public sealed class BladeStreams : Component
{
    private const int Last = 3, Held = 4;

    /// <summary>Seconds in which a ribbon fades after the attack.</summary>
    private const float Fades = 0.25f;

    private static readonly Color Red = new(0.90f, 0.16f, 0.16f, 0.6f), Gold = new(1f, 0.78f, 0.30f, 0.7f);

    public WeaponTrailPoolable? template;

    /// <summary>The middle of the blade. Its up axis points to the tip.</summary>
    public Transform edge = null!;

    private readonly Queue<WeaponTrailPoolable> fading = new();
    private WeaponTrailPoolable? current;

    protected override void OnStart()
    {
        if (template.Exists()) PoolManager.PreAllocate(template, 2);
    }

    protected override void OnFrame()
    {
        if (current is not null && Time.Now >= current.creationTime + SecondsOf(current)) Stop();
        while (fading.TryPeek(out var oldest) && Time.Now >= oldest.creationTime + SecondsOf(oldest) + Fades)
        {
            fading.Dequeue();
            if (oldest.Exists()) PoolManager.Free(oldest);
        }
    }

    private static float SecondsOf(WeaponTrailPoolable stream) => stream.attackNumber == Held ? 0.42f : 0.3f;

    /// <summary>Called by the hero's animation clips when the blade starts to move.</summary>
    private void AttackSoundAnimationHandler(int blow)
    {
        if (blow is not (Last or Held) || !template.Exists()) return;
        Stop();
        current = WeaponTrailPoolable.AddWeaponTrail(template, edge, blow);
        if (current is not null) current.trail.Color = blow == Held ? Gold : Red;
    }

    private void Stop()
    {
        if (current is null) return;
        current.trail.StopSmoothly(Fades);
        fading.Enqueue(current);
        current = null;
    }
}
