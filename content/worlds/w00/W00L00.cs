using Engine;

namespace Vimbrel.Content;

/// <summary>The town square: where the game begins.</summary>
public sealed class W00L00 : Level
{
    public override string Name => "W00_L00";

    public override void Build()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.SetPlacement(new Vector3(0f, 12f, -12f), Quaternion.Euler(40f, 0f, 0f));
        camera.Orthographic = true;
        camera.OrthographicSize = 5f;
        Hero.Build();
    }
}
