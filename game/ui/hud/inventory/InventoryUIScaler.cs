using System;
using Engine;

/// <summary>Keeps the wheel as large on the screen however near the camera is, above the hero and within the picture.</summary>
public sealed class InventoryUIScaler : Component
{
    /// <summary>Half the height that the camera shows when the wheel has its own size.</summary>
    public float defaultCameraSize = 5f;

    public Vector3 offset;
    public bool followPlayer;

    /// <summary>Larger on small screens.</summary>
    public float MobileUIScaleFactor = 1f;

    /// <summary>What hangs above the hero, and how far up it reaches: where the picture ends it comes down to him.</summary>
    public Transform? hanging;

    public float reach;

    private Vector3 defaultUIScale;
    private float currentsizeRatio;

    protected override void OnCreated() => defaultUIScale = Transform.LocalScale;

    protected override void OnAfterFrame()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists || CameraManager.Camera is not { } camera) return;
        if (followPlayer && Transform.Position != PlayerManager.Position + offset) Transform.Position = PlayerManager.Position + offset;
        Scale(camera);
        if (hanging.Exists()) hanging.LocalPosition = Vector3.Down * (Excess(camera) / Transform.LocalScale.y);
    }

    private void Scale(Camera camera)
    {
        var ratio = camera.OrthographicSize / defaultCameraSize * (MobileManager.IsTablet ? 1f : MobileUIScaleFactor);
        if (MathF.Abs(ratio - currentsizeRatio) <= 0.000001f * MathF.Max(ratio, currentsizeRatio)) return;
        currentsizeRatio = ratio;
        Transform.LocalScale = defaultUIScale * ratio;
    }

    /// <summary>So much of it would lie beyond the picture's upper edge.</summary>
    private float Excess(Camera camera)
    {
        var height = Vector3.Dot(Transform.TransformPoint(Vector3.Up * reach) - camera.Transform.Position, camera.Transform.Up);
        return MathF.Max(height - camera.OrthographicSize, 0f);
    }
}
