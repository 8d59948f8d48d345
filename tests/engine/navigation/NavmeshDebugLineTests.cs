/*
 * Renders a small level, lets the navmesh be drawn as debug lines over it and checks the picture
 * at the middle of each border edge. The level, the camera and the navmesh are made inside the
 * build callback, which returns the edge middles already turned into screen places by that same
 * camera. The lines are requested before the single frame is stepped, and the screen is read after
 * it.
 */
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class NavmeshDebugLineTests
{
    /// <summary>Always saves the image, because it shows the navmesh as level designers see it.</summary>
    [Fact]
    public void Debug_lines_show_the_navmesh_border_over_the_level()
    {
        using var game = new SteppedGame(new SdlWindow("Walkable", new Vector2Int(960, 720)));
        var border = game.Build(() =>
        {
            Color card = new(0.35f, 0.4f, 0.55f), bridge = new(0.55f, 0.45f, 0.35f);
            Slab(0f, 0f, 10f, 10f, 0f, card);
            Slab(10f, 2f, 20f, 8f, 0f, card);
            Slab(12f, 8f, 14f, 24f, 0f, card);
            Slab(2f, 16f, 16f, 18f, 3f, bridge);
            Stage.Box(new Vector3(5f, 0.5f, 5f), new Vector3(2f, 1f, 2f), new Color(0.8f, 0.3f, 0.3f));
            // The ramp climbs 3 over a run of 6, which gives the angle of 26.565° and a length of
            // about 6.7. The small offset moves the box half its thickness down along the slope's
            // normal, so that its top face passes through (3, 1.5, 13).
            var ramp = Stage.Box(new Vector3(3f, 1.5f, 13f) + new Vector3(0f, -0.09f, 0.04f), new Vector3(2f, 0.2f, 6.7f), bridge);
            ramp.Transform.Rotation = Quaternion.Euler(-26.565f, 0f, 0f);
            var camera = Stage.Camera(new Vector3(10f, 22f, -9f), 13f);
            camera.Transform.Rotation = Quaternion.Euler(50f, 0f, 0f);
            DebugLines.Enabled = true;
            var mesh = Floors.HallAndBridge().Lay();
            return Floors.Border(mesh).Select(edge => camera.WorldToScreen((mesh.Corners[edge.From] + mesh.Corners[edge.To]) * 0.5f))
                .ToArray();
        });
        Navigation.Draw();
        game.StepFrames(1);
        var picture = Picture.OfScreen();
        picture.Save("walkable-mesh");
        // The bridge hides a small part of the corridor's border.
        var seen = border.Count(place => IsLine(picture, (int)place.x, (int)place.y));
        Assert.True(seen >= border.Length - 3, $"{seen} of {border.Length}");
    }

    /// <summary>
    /// The height is that of the walkable top: for 3, the centre lies at 2.9 and the box reaches
    /// from 2.8 to 3.
    /// </summary>
    private static void Slab(float left, float back, float right, float front, float height, Color color) =>
        Stage.Box(new Vector3((left + right) * 0.5f, height - 0.1f, (back + front) * 0.5f), new Vector3(right - left, 0.2f, front - back),
            color);

    private static bool IsLine(Picture picture, int x, int y)
    {
        // Also looks at the eight neighbouring pixels, because the place was cut to whole numbers
        // and a thin line may lie one pixel beside it.
        for (var dx = -1; dx <= 1; dx++)
            for (var dy = -1; dy <= 1; dy++)
                if (picture[x + dx, y + dy] is { r: > 180, g: < 160 }) return true;
        return false;
    }
}
