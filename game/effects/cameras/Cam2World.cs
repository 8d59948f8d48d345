using Engine;

/// <summary>Passes the position and rotation of this camera to all shaders before each frame that the camera renders.</summary>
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
