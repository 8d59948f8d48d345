/*
 * Draws debug shapes through DebugUtility and inspects the lines that the stepped game reports as
 * shown. One test compares line counts and extents for shapes that Draw selects by name. The other
 * follows lines through time, with DebugLines.Enabled first off and then on.
 */
using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class DebugUtilityTests
{
    private static readonly Vector3 Center = new(10f, 20f, 30f);

    // A rotation that turns the upright direction into the x axis.
    private static readonly Quaternion Lying = Quaternion.Euler(0f, 0f, 90f);

    /// <summary>
    /// Extents are measured from the centre and include the rotation. The box has size (1, 2, 3)
    /// and lies on its side, so x reaches 2 and y reaches 1. The capsule's height of 3 gives 1.5
    /// along x, while a height of 0 leaves just the radius. A circle asked for 0 segments still
    /// gets 3.
    /// </summary>
    [Theory]
    [InlineData("mark", 103, 0.5f, 0f, 0.5f)]
    [InlineData("triangle", 3, 0.866f, 0f, 1f)]
    [InlineData("sphere", 3 * 202, 1f, 1f, 1f)]
    [InlineData("capsule", 2 * (101 + 50 + 50) + 4, 1.5f, 0.5f, 0.5f)]
    [InlineData("flat capsule", 2 * (8 + 3 + 3) + 4, 0.01f, 0.01f, 0.01f)]
    [InlineData("dome", 5 + 2 + 2, 1f, 1f, 1f)]
    [InlineData("arc", 2, 0.7071f, 0f, 1f)]
    [InlineData("bow", 3, 0.7071f, 0f, 1f)]
    [InlineData("box", 12, 2f, 1f, 3f)]
    public void Debug_shape_is_drawn_at_the_correct_size(string shape, int count, float x, float y, float z)
    {
        using var game = new SteppedGame();
        DebugLines.Enabled = true;
        Draw(shape);
        // Subtracting the centre makes the largest absolute coordinate the reach of the shape
        // along that axis.
        var ends = game.ShownLines.SelectMany(line => new[] { line.Start - Center, line.End - Center }).ToArray();
        Assert.Equal(count, game.ShownLines.Count);
        Assert.Equal(x, ends.Max(end => MathF.Abs(end.x)), 2e-3f);
        Assert.Equal(y, ends.Max(end => MathF.Abs(end.y)), 2e-3f);
        Assert.Equal(z, ends.Max(end => MathF.Abs(end.z)), 2e-3f);
    }

    [Fact]
    public void Debug_lines_disappear_after_their_duration()
    {
        using var game = new SteppedGame();
        Draw("box");
        Assert.Empty(game.ShownLines);
        DebugLines.Enabled = true;
        DebugUtility.DrawSquare(Center, new Vector2(1f, 1f), Quaternion.Identity, Color.Red, 0f);
        DebugUtility.DrawSquare(Center, new Vector2(1f, 1f), Quaternion.Identity, Color.Red, 1f);
        // Two squares give 8 lines. The 12 lines of the box are missing because it was drawn while
        // lines were disabled, and enabling them does not bring it back.
        Assert.Equal(8, game.ShownLines.Count);
        game.Step(0.5);
        // The square with duration 0 is gone, and the one with duration 1 lasts until the steps
        // add up to 1.1 seconds.
        Assert.Equal(4, game.ShownLines.Count);
        game.Step(0.6);
        Assert.Empty(game.ShownLines);
        DebugUtility.DrawSphere(Center, 1e9f, Quaternion.Identity, Color.Red, 10f);
        // A huge sphere stops at the limit of 10,000 lines.
        Assert.Equal(10_000, game.ShownLines.Count);
    }

    /// <summary>
    /// An unknown name draws nothing, so a misspelt test row fails on its line count.
    /// </summary>
    private static void Draw(string shape)
    {
        switch (shape)
        {
            case "mark": DebugUtility.DrawMark(Center, Color.Red, 1f); break;
            case "triangle": DebugUtility.DrawCircle(Center, 1f, Quaternion.Identity, 0, Color.Red, 1f); break;
            case "sphere": DebugUtility.DrawSphere(Center, 1f, Quaternion.Identity, Color.Red, 1f); break;
            case "capsule": DebugUtility.DrawCapsule(Center, 0.5f, 3f, Lying, Color.Red, 1f); break;
            case "flat capsule": DebugUtility.DrawCapsule(Center, 0.01f, 0f, Lying, Color.Red, 1f); break;
            case "dome": DebugUtility.DrawCap(Center, 1f, Lying, 5, Color.Red, 1f); break;
            case "arc": DebugUtility.DrawArc(Center, 1f, Quaternion.Identity, 90f, 3, false, Color.Red, 1f); break;
            case "bow": DebugUtility.DrawArc(Center, 1f, Quaternion.Identity, 90f, 3, true, Color.Red, 1f); break;
            case "box": DebugUtility.DrawBox(Center, new Vector3(1f, 2f, 3f), Lying, Color.Red, 1f); break;
        }
    }
}
