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
    /// The part of the inventory wheel above the hero. It is moved if it doesn't fit into the image; <see cref="reach"/> is its height, and
    /// <see cref="spacing"/> the distance between two items.
    /// </summary>
    public Transform? hanging;

    public float reach;
    public float spacing;

    private Vector3 defaultUIScale;
    private float currentsizeRatio;

    /// <summary>By how much the open wheel is moved sideways, in metres. Kept until the items have disappeared.</summary>
    private float aside;

    protected override void OnCreated() => defaultUIScale = Transform.LocalScale;

    protected override void OnAfterFrame()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists || CameraManager.Camera is not { } camera) return;
        if (followPlayer && Transform.Position != PlayerManager.Position + offset) Transform.Position = PlayerManager.Position + offset;
        Scale(camera);
        if (PlayerManager.IsInventoryOpen) aside = Aside(camera);
        else if (IngameUIManager.Inventory?.IsAnimatingInventory != true) aside = 0f;
        if (hanging.Exists()) hanging.LocalPosition = new Vector3(aside, -Excess(camera), 0f) / Transform.LocalScale.y;
    }

    private void Scale(Camera camera)
    {
        var ratio = camera.OrthographicSize / defaultCameraSize * (MobileManager.IsTablet ? 1f : MobileUIScaleFactor);
        if (MathF.Abs(ratio - currentsizeRatio) <= 0.000001f * MathF.Max(ratio, currentsizeRatio)) return;
        currentsizeRatio = ratio;
        Transform.LocalScale = defaultUIScale * ratio;
    }

    /// <summary>
    /// Returns by how much the wheel must move to the right so that no item is outside the image. Doesn't depend on the selected item, so
    /// that the wheel stays where it is while the player scrolls.
    /// </summary>
    private float Aside(Camera camera)
    {
        var items = Math.Clamp(InventoryManager.Instance?.publicInventoryItems.Count ?? 0, 1, InventoryUI.MostBeside + 1);
        var room = camera.OrthographicSize * camera.Aspect - spacing * (items - 0.5f) * Transform.LocalScale.x;
        var place = Vector3.Dot(Transform.Position - camera.Transform.Position, camera.Transform.Right);
        return Math.Clamp(place, -MathF.Max(room, 0f), MathF.Max(room, 0f)) - place;
    }

    /// <summary>Returns by how much the wheel would extend beyond the upper edge of the image.</summary>
    private float Excess(Camera camera)
    {
        var height = Vector3.Dot(Transform.TransformPoint(Vector3.Up * reach) - camera.Transform.Position, camera.Transform.Up);
        return MathF.Max(height - camera.OrthographicSize, 0f);
    }
}
