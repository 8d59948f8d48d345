using Engine;

/// <summary>Tells all shaders once which way a pointer lies.</summary>
public sealed class CamDir : Component
{
    public Transform? directionPointer;

    protected override void OnStart()
    {
        if (directionPointer.Exists()) ShaderGlobals.SetVector("_CamDir", (directionPointer.Position - Transform.Position).Normalized);
    }
}
