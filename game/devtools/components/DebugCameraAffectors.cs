using System.Text;
using Engine;

/// <summary>Shows the names of all objects that have requested a camera view. Belongs on the object with the camera controller.</summary>
public sealed class DebugCameraAffectors : Component
{
    private readonly StringBuilder text = new();
    private CameraController? cam;

    [Cheat]
    public static void ToggleCameraAffectors()
    {
        if (SceneObject.FindFirst<DebugCameraAffectors>() is { } list) list.Enabled = !list.Enabled;
    }

    protected override void OnCreated()
    {
        cam = Get<CameraController>();
        Enabled = false;
    }

    protected override void OnImmediateDraw()
    {
        text.Clear().Append("CAM AFFECTORS:");
        var before = text.Length;
        if (cam.Exists())
            foreach (var affector in cam.Affectors) text.Append(" [").Append(affector.OrNull()?.Name).Append(']');
        if (text.Length == before) text.Append(" None");
        var shown = text.ToString();
        var size = Immediate.BoxSize(shown);
        Immediate.Box(new Rect(0f, size.y, size.x, size.y), shown);
    }
}
