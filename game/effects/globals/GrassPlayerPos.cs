using Engine;

/// <summary>Grass bows to whoever bears this.</summary>
public sealed class GrassPlayerPos : Component
{
    protected override void OnFrame() =>
        ShaderGlobals.SetVector("_PlayerPos", new Vector4(Transform.Position.x, Transform.Position.y, Transform.Position.z, 0f));
}
