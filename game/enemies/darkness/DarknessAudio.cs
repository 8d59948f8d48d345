using Engine;

/// <summary>Plays the sound of a wave at the wave's nearest point to the hero.</summary>
public sealed class DarknessAudio : Component
{
    public Renderer renderer = null!;
    public Vector3 boundsScale = Vector3.One;

    protected override void OnFrame()
    {
        if (!PlayerManager.PlayerExists) return;
        var bounds = renderer.Bounds;
        Transform.Position = new Bounds(bounds.center, Vector3.Scale(bounds.Size, boundsScale)).ClosestPoint(PlayerManager.Position);
    }
}
