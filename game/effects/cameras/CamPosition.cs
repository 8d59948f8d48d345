using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The first camera's stand: drifts after the player, the faster the farther he is.</summary>
public sealed class CamPosition : Component
{
    private const float MostPull = 8f;

    /// <summary>The one who bears the player's tag, unless another is set.</summary>
    public SceneObject? player;

    public Vector3 offset;

    /// <summary>Where the camera sits on its stand.</summary>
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
