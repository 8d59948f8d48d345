using Engine;
using QuenbyCore.Utility;

/// <summary>A worm that jumps out of the ground from point to point when the player comes near.</summary>
public sealed class JumpingWorms : Component
{
    /// <summary>
    /// The worm faces a point ahead of it on its path. This value is the distance to that point, as a fraction of the whole jump.
    /// </summary>
    private const float Ahead = 0.1f;

    public Transform[] targets = [];
    public Vector3 burrowDepth = Vector3.Down;

    /// <summary>Number of jumps per second.</summary>
    public float jumpSpeed = 1.5f;
    public float jumpHeight = 10f;
    public float jumpDistance = 10f;
    [ReadOnly] public bool jump;

    private int current;
    private float arc;

    protected override void OnStart()
    {
        if (targets.Length > 0) Transform.Position = targets[0].Position + burrowDepth;
    }

    protected override void OnFrame()
    {
        if (!GlobalVars.player.Exists() || current >= targets.Length - 1) return;
        if (!jump)
        {
            jump = (GlobalVars.player.Position - Transform.Position).Length < jumpDistance;
            if (!jump) return;
        }

        arc = MathUtility.Clamp01(arc + Time.Delta * jumpSpeed);
        Transform.Position = At(arc);
        var way = At(arc + Ahead) - Transform.Position;
        if (way != Vector3.Zero) Transform.Rotation = Quaternion.LookRotation(way);
        if (arc < 1f) return;
        jump = false;
        arc = 0f;
        current++;
    }

    private Vector3 At(float t)
    {
        Vector3 from = targets[current].Position, to = targets[current + 1].Position;
        var top = Vector3.Lerp(from, to, 0.5f) with { y = to.y + jumpHeight };
        return from * ((1f - t) * (1f - t)) + top * (2f * t * (1f - t)) + to * (t * t) + burrowDepth;
    }
}
