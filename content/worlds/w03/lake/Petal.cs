using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>A strip of ground that is there as long as light falls on it, or somebody stands on it.</summary>
public sealed class Petal : Component
{
    private const float Seconds = 0.25f;

    /// <summary>Folded, it floats there as a bud: one sees where there could be a way.</summary>
    private const float Bud = 0.09f;

    /// <summary>Half its width and length.</summary>
    public Vector2 half;

    public Transform leaf = null!;

    /// <summary>Lets nobody onto it while it is folded.</summary>
    public BoxCollider barrier = null!;

    private float open;

    protected override void OnStart() => Show();

    protected override void OnFrame()
    {
        var target = IsUnderFoot() || LakeLight.FallsOn(Transform, half) ? 1f : 0f;
        if (target == open) return;
        open = Math.Clamp(open + (target > open ? 1f : -1f) * Time.Delta / Seconds, 0f, 1f);
        Show();
    }

    private void Show()
    {
        leaf.LocalScale = new Vector3(Bud + (1f - Bud) * open, 1f, 0.5f + 0.5f * open);
        barrier.Enabled = open < 1f;
    }

    private bool IsUnderFoot()
    {
        if (!PlayerManager.PlayerExists) return false;
        var at = Transform.InverseTransformPoint(PlayerManager.Position);
        // Folded, it holds only him who was on it when he saved; else he would open it from the next one.
        return MathF.Abs(at.x) < half.x && MathF.Abs(at.z) < half.y + (open > 0f ? 0.35f : -0.3f);
    }
}
