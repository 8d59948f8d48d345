using Engine;

/// <summary>Lets the level destroy this component's object.</summary>
public sealed class DestroySelf : Component
{
    public void DestroySceneObject() => Object.Destroy();
}
