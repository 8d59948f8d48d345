using System;
using Engine;

/// <summary>Keeps the wheel as large on the screen however near the camera is, and above the hero.</summary>
public sealed class InventoryUIScaler : Component
{
    /// <summary>Half the height that the camera shows when the wheel has its own size.</summary>
    public float defaultCameraSize = 5f;

    public Vector3 offset;
    public bool followPlayer;

    /// <summary>Larger on small screens.</summary>
    public float MobileUIScaleFactor = 1f;

    private Vector3 defaultUIScale;
    private float currentsizeRatio;

    protected override void OnCreated() => defaultUIScale = Transform.LocalScale;

    protected override void OnAfterFrame()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists || CameraManager.Camera is not { } camera) return;
        if (followPlayer && Transform.Position != PlayerManager.Position + offset) Transform.Position = PlayerManager.Position + offset;
        var ratio = camera.OrthographicSize / defaultCameraSize * (MobileManager.IsTablet ? 1f : MobileUIScaleFactor);
        if (MathF.Abs(ratio - currentsizeRatio) <= 0.000001f * MathF.Max(ratio, currentsizeRatio)) return;
        currentsizeRatio = ratio;
        Transform.LocalScale = defaultUIScale * ratio;
    }
}
