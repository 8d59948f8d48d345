using Engine;

/// <summary>Takes its object away when a wire asks for it.</summary>
public sealed class DestroySelf : Component
{
    public void DestroySceneObject() => Object.Destroy();
}
