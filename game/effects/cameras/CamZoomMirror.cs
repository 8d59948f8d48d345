/*
 * Copies the orthographic size from the camera passed by the controller's OnPostMove event, from
 * start until destruction.
 */
using Engine;

/// <summary>Gives its camera the same size as the gameplay camera.</summary>
public sealed class CamZoomMirror : Component
{
    private Camera? ownCamera;
    private CameraController? controller;

    public void MatchSize(Camera camera) => ownCamera?.OrthographicSize = camera.OrthographicSize;

    protected override void OnStart()
    {
        ownCamera = Get<Camera>();
        controller = CameraManager.CameraController;
        controller?.OnPostMove += MatchSize;
    }

    protected override void OnDestroyed()
    {
        // Without this, the controller's event would keep calling a destroyed component.
        if (controller.Exists()) controller.OnPostMove -= MatchSize;
    }
}
