using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Puts the hero where it stands, looking where it looks. Whoever enters a level begins at one.</summary>
public sealed class PlayerWarpPingable : StatelessPingable
{
    public bool warpCompanion = true;
    public bool warpCamera;

    /// <summary>Where his companion goes, as seen from him.</summary>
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
