using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>A petal on the lake, which can be walked on while light falls on it or the hero stands on it.</summary>
public sealed class Petal : Component
{
    private const float Seconds = 0.25f;

    /// <summary>Scale of the closed petal. It stays visible as a bud, to show where a path is possible.</summary>
    private const float Bud = 0.09f;

    /// <summary>Half the width and half the length of the petal in metres.</summary>
    public Vector2 half;

    public Transform leaf = null!;

    /// <summary>Blocks the hero while the petal is closed.</summary>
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
        // The area that detects the hero is smaller for a closed petal than for an open one, so that he can't open the petal from the
        // neighbouring one. He can only be inside the smaller area right after a save has been loaded.
        return MathF.Abs(at.x) < half.x && MathF.Abs(at.z) < half.y + (open > 0f ? 0.35f : -0.3f);
    }
}
