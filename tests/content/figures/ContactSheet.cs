using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves animation clips as rows of frames, seen by the game's camera, in "pictures", to be judged by eye.</summary>
internal static class ContactSheet
{
    /// <param name="gap">Horizontal distance between two figures in units.</param>
    /// <param name="frames">Number of frames in a row.</param>
    /// <param name="states">The animation states, one row for each.</param>
    public static Picture Draw(string name, Func<Figure> make, float gap, int frames, params string[] states)
    {
        var size = new Vector2Int(1600, 900);
        using var game = new SteppedGame(new SdlWindow("Figures", size));
        game.Build(() =>
        {
            Floor();
            for (var row = 0; row < states.Length; row++)
                for (var frame = 0; frame < frames; frame++)
                {
                    var figure = make();
                    figure.Object.Transform.SetPlacement(new Vector3((frame - (frames - 1) * 0.5f) * gap, 0f,
                        ((states.Length - 1) * 0.5f - row) * gap * 1.6f), Quaternion.Euler(0f, 140f, 0f));
                    figure.Animator.Speed = 0f;
                    var layer = Enumerable.Range(0, figure.Animator.LayerCount)
                        .First(index => figure.Animator.HasState(index, NameHash.Of(states[row])));
                    figure.Animator.Play(NameHash.Of(states[row]), layer, (float)frame / frames);
                }

            var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
            camera.Transform.Rotation = Quaternion.Euler(38f, 0f, 0f);
            camera.Transform.Position = Vector3.Up * (gap * 0.4f) - camera.Transform.Forward * 40f;
            (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) =
                (true, frames * gap * 0.5f * size.y / size.x + gap * 0.3f, 1f, 90f);
            camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
            return camera;
        });
        game.StepFrames(2);
        var picture = Picture.OfScreen();
        picture.Save(name);
        picture.Should(game.Log.Count == 0, string.Join(Environment.NewLine, game.Log.Select(static entry => entry.Message)), name);
        return picture;
    }

    private static void Floor()
    {
        var floor = new SceneObject("Floor");
        floor.Add<MeshFilter>().SharedMesh = new Mesh("Floor")
        {
            Vertices = [new(-40f, 0f, -40f), new(-40f, 0f, 40f), new(40f, 0f, 40f), new(40f, 0f, -40f)],
            Normals = [Vector3.Up, Vector3.Up, Vector3.Up, Vector3.Up],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        floor.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Color = new Color(0.62f, 0.70f, 0.47f) };
    }
}
