using System;
using Engine;

/// <summary>
/// Keeps the inventory wheel above the hero, inside the image and at the same size on the screen, regardless of the camera's zoom.
/// </summary>
public sealed class InventoryUIScaler : Component
{
    /// <summary>Camera size at which the wheel has its original size. The camera size is half the height of the visible area.</summary>
    public float defaultCameraSize = 5f;

    public Vector3 offset;
    public bool followPlayer;

    public float MobileUIScaleFactor = 1f;

    /// <summary>
    /// The part of the inventory wheel above the hero. It is moved down if it doesn't fit into the image; <see cref="reach"/> is its
    /// height.
    /// </summary>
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

    /// <summary>Returns by how much the wheel would extend beyond the upper edge of the image.</summary>
    private float Excess(Camera camera)
    {
        var height = Vector3.Dot(Transform.TransformPoint(Vector3.Up * reach) - camera.Transform.Position, camera.Transform.Up);
        return MathF.Max(height - camera.OrthographicSize, 0f);
    }
}
