using Engine;

/// <summary>Passes this camera's position and rotation to all shaders before each of its frames.</summary>
public sealed class Cam2World : Component
{
    public Camera? camera;
    public string matrixName = "_Camera2World";

    private ShaderProperty matrixHash;

    protected override void OnCreated() => matrixHash = matrixName;
    protected override void OnReset() => camera = Get<Camera>();

    protected override void OnStart()
    {
        if (!camera.Exists()) camera = Get<Camera>();
    }

    protected override void OnPreCull()
    {
        if (camera.Exists()) ShaderGlobals.SetMatrix(matrixHash, camera.CameraToWorld);
    }
}
