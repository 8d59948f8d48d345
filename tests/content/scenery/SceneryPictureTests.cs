using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves sheets of all pieces of levels, in the colours of every world, in "pictures", to be judged by eye.</summary>
public sealed class SceneryPictureTests
{
    public static TheoryData<string> Worlds => ["Dusk", "Meadow", "Clockwork", "Hollow"];

    [Theory]
    [MemberData(nameof(Worlds))]
    public void Scenery_can_be_rendered_in_the_colours_of_every_world(string world)
    {
        using var game = new SteppedGame(new SdlWindow(world, new Vector2Int(1280, 720)));
        game.Build(() => Sheet((Palette)typeof(Palette).GetProperty(world)!.GetValue(null)!));
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        shown.Save($"kit-{world.ToLowerInvariant()}");
        Assert.Empty(game.Log);

        // Both paths lead from the lower floor to the upper one.
        foreach (var x in (float[])[-3f, 0f])
            Assert.False(Navigation.Trace(new Vector3(x, 0.08f, -3f), new Vector3(x, 1.08f, 3.5f), out _), $"The way up at {x} is closed.");
    }

    private static Camera Sheet(Palette palette)
    {
        var set = new Scenery(palette);
        set.Backdrop(new Vector3(0f, 0f, 34f));
        set.Hills(new Vector3(-3f, -1.5f, 12f), 40f, 4f, Color.Lerp(palette.Leaves, palette.Sky[1], 0.6f), 9);
        set.Hills(new Vector3(0f, -0.6f, 9f), 40f, 3.4f, Color.Lerp(palette.Leaves, palette.Sky[1], 0.3f), 2, firs: true);
        set.Cloud(new Vector3(-5f, 4.2f, 11f), 3.6f, palette.Sky[0]);
        set.Moon(new Vector3(7.5f, 3.6f, 10f), 1.1f, palette.Window);

        set.Floor("Yard", new Vector3(-13f, -2f, -6f), new Vector3(13f, 0f, -1f), palette.Ground);
        set.Floor("Terrace", new Vector3(-13f, -1f, 1f), new Vector3(13f, 1f, 8f), palette.Ground);
        set.Water(new Vector3(-13f, -1f, -1f), new Vector3(13f, -0.3f, 1f), 4);
        set.Walk("Yard", -9f, -5.4f, 9f, -1f, 0f);
        set.Walk("Terrace", -9f, 1f, 9f, 4f, 1f);
        set.Steps("Steps", new Vector3(-3f, 0f, -1f), new Vector3(-3f, 1f, 1f), 1.5f, 5);
        set.Bridge("Bridge", new Vector3(0f, 0f, -1f), new Vector3(0f, 1f, 1f), 1.5f);
        set.Paving(new Vector3(-6f, 0f, -3.4f), new Vector3(6f, 0f, -2f), 0.36f, palette.Path, palette.PathAccent, 0.8f);
        set.Rosette(new Vector3(0f, 0f, -4.4f), 0.9f, palette.Path, palette.PathAccent);

        set.House("House", new Vector3(-5.2f, 1f, 5f), 4f, new Vector3(2.4f, 2.2f, 2f), 0);
        set.House("Barn", new Vector3(-2.2f, 1f, 5.2f), -3f, new Vector3(2.6f, 1.5f, 2f), 1, gableAhead: false);
        set.House("Hut", new Vector3(5f, 1f, 5f), -5f, new Vector3(2.1f, 1.5f, 1.9f), 2);
        set.Mill("Mill", new Vector3(8f, 1f, 5f), -8f, 1f, 1);
        set.Wall("Wall", new Vector3(1.4f, 1f, 4.5f), new Vector3(3.7f, 1f, 4.5f), 0.8f);
        set.Lantern(new Vector3(-6.4f, 0f, -2.4f), 2f);
        set.Lantern(new Vector3(1.6f, 0f, -1.8f));
        set.Lantern(new Vector3(-4.6f, 1f, 2.2f));
        set.Garland(new Vector3(-6.4f, 2.6f, -2.4f), new Vector3(1.6f, 2.3f, -1.8f), 0.5f);
        set.Tree(new Vector3(6.4f, 0f, -2.6f), 1f);
        set.Tree(new Vector3(8.4f, 0f, -3.4f), 1.1f, palette.LeavesAccent);
        set.Fir(new Vector3(2f, 1f, 5.4f), 1.2f);
        set.Bush(new Vector3(4.6f, 0f, -4.6f), 0.9f, palette.Blossom);
        set.Bush(new Vector3(5.8f, 0f, -4.8f), 0.8f);
        set.Flowers(new Vector3(-4f, 0f, -4.5f), 0.8f, 14);
        set.Grass(new Vector3(-9f, 0f, -5.5f), new Vector3(9f, 0f, -4f), 60);
        set.Boat(new Vector3(-6f, -0.25f, 0f), 10f, 0.6f, palette.Cloth);
        set.Finish();

        return set.Eye(new Vector3(0f, 0f, 4.1f), 6.4f).Get<Camera>()!;
    }
}
