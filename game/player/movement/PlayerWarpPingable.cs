using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Moves the hero to the position and rotation of this component when pinged. Every entrance of a level has one.</summary>
public sealed class PlayerWarpPingable : StatelessPingable
{
    public bool warpCompanion = true;
    public bool warpCamera;

    /// <summary>The companion's position relative to the hero.</summary>
    public Vector3 companionOffset;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        PlayerManager.Position = Transform.Position.AddY(PlayerManager.SkinWidth);
        PlayerManager.Rotation = Transform.Rotation;
        if (warpCompanion) CompanionManager.Warp(companionOffset);
        if (warpCamera) CameraManager.CameraController?.Warp();
    }
}
