using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Moves the hero here when a save is loaded in which he stands in an area that he can't leave while a machine is closed. Earlier versions
/// of the game created such saves.
/// </summary>
public sealed class Refuge : Component
{
    public TransformPingable machine = null!;
    public Bounds area;

    protected override void OnStart() => SaveManager.OnPostLoad += Free;
    protected override void OnDestroyed() => SaveManager.OnPostLoad -= Free;

    private void Free()
    {
        if (machine.IsAtTarget || !area.Contains(PlayerManager.Position)) return;
        PlayerManager.Position = Transform.Position;
        CameraManager.CameraController?.Warp();
    }
}
