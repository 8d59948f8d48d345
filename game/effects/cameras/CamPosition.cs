using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The parent of the game's first camera. It follows the player; the greater the distance, the faster.</summary>
public sealed class CamPosition : Component
{
    private const float MostPull = 8f;

    /// <summary>The object to follow. Defaults to the one with the player's tag.</summary>
    public SceneObject? player;

    public Vector3 offset;

    /// <summary>The camera's position relative to this object.</summary>
    public Vector3 savedCamPos = new(-41.683f, 31.344f, 41.683f);

    protected override void OnStart()
    {
        if (!player.Exists()) player = TagUtility.FindWithTag(Tag.Player);
        CameraManager.Transform?.LocalPosition = savedCamPos;
    }

    protected override void OnPhysicsStep()
    {
        if (!player.Exists()) return;
        var away = (player.Transform.Position - Transform.Position).SqrLength;
        Transform.Position = Vector3.Lerp(Transform.Position, player.Transform.Position + offset,
            MathUtility.Clamp01(MathF.Min(away, MostPull) * Time.Delta));
    }
}
