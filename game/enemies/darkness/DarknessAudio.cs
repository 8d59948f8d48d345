using Engine;

/// <summary>A wave is heard from where it is nearest to the hero.</summary>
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
