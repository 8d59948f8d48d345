using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Creates simple objects and cameras for rendering tests.</summary>
public static class Stage
{
    public static MeshRenderer Box(Vector3 place, Vector3 size, Color color, Mesh? mesh = null)
    {
        var box = new SceneObject("Box");
        box.Transform.Position = place;
        box.Transform.LocalScale = size;
        box.Add<MeshFilter>().SharedMesh = mesh ?? Shapes.Cube();
        var renderer = box.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material("Level/Paper") { Color = color };
        return renderer;
    }

    /// <summary>Creates an orthographic camera that looks along the z axis. By default its view is 10 units high.</summary>
    public static Camera Camera(Vector3 place, float size = 5f)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = place;
        camera.Orthographic = true;
        camera.OrthographicSize = size;
        camera.ClearColor = Color.Black;
        return camera;
    }
}
