/*
 * Moves the object between its start position and a point travelHeight above it, one physics step
 * at a time. Deactivating it freezes both the movement and the waiting time.
 */
using Engine;

/// <summary>A lift that moves up and down while activated, and waits at both ends.</summary>
public sealed class MockupElevator : Component, IMockup
{
    public float travelHeight = 10f;
    public float waitTime = 5f;
    public float speed = 1f;
    public bool activated;

    private Vector3 bottom;
    private bool goesUp = true;
    private float waited;

    public void Activate() => activated = true;
    public void Deactivate() => activated = false;

    protected override void OnStart() => bottom = Transform.Position;

    protected override void OnPhysicsStep()
    {
        if (!activated) return;
        waited += Time.Delta;
        var target = goesUp ? bottom + Vector3.Up * travelHeight : bottom;
        // Exact equality works because MoveTowards ends on the target without overshooting.
        // Arrival restarts the wait and reverses the direction.
        if (Transform.Position == target) (waited, goesUp) = (0f, !goesUp);
        else if (waited > waitTime) Transform.Position = Vector3.MoveTowards(Transform.Position, target, speed * Time.Delta);
    }
}
