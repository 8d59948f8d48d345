using Engine;

/// <summary>Provides the initial direction from this object to another one to all shaders.</summary>
public sealed class CamDir : Component
{
    public Transform? directionPointer;

    protected override void OnStart()
    {
        if (directionPointer.Exists()) ShaderGlobals.SetVector("_CamDir", (directionPointer.Position - Transform.Position).Normalized);
    }
}
