/*
 * Keeps one ribbon as the current one and queues earlier ones while they fade. StartTrail and
 * Unparent both move the current ribbon to the queue, and OnFrame returns it to the pool when its
 * time has passed.
 */
using System.Collections.Generic;
using Engine;

/// <summary>Draws a paper ribbon behind a character who dodges.</summary>
public sealed class DodgeTrailCreator : Component
{
    /// <summary>Seconds in which the ribbon fades out.</summary>
    private const float Fading = 0.2f;

    public DodgeTrail? dodgeTrailTemplate;
    public Transform trailParent = null!;

    private readonly Queue<(DodgeTrail Trail, float Gone)> fading = new();
    private DodgeTrail? current;

    public void StartTrail()
    {
        Unparent();
        current = DodgeTrail.AddDodgeTrail(dodgeTrailTemplate, trailParent);
    }

    public void Unparent()
    {
        if (current.Exists())
        {
            current.trail.OrNull()?.StopSmoothly(Fading);
            fading.Enqueue((current, Time.Now + Fading));
        }

        current = null;
    }

    protected override void OnStart() => PoolManager.PreAllocate(dodgeTrailTemplate, 1);

    protected override void OnFrame()
    {
        // The delay is the same for all entries, so the queue is sorted by time and checking the
        // oldest is enough.
        while (fading.TryPeek(out var oldest) && Time.Now > oldest.Gone)
        {
            fading.Dequeue();
            if (oldest.Trail.Exists()) PoolManager.Free(oldest.Trail);
        }
    }
}
