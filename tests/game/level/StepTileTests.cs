/*
 * Checks floors of step tiles by putting the hero on tiles and reading which ones are highlighted,
 * how they glow and which lamps are lit. Open provides the layouts, builds a floor from a tile
 * template, unlocks it and returns a DancedFloor, whose Stand and Away move the hero and let 0.3 s
 * pass. Send gives the controller orders such as a reset or another pattern. A floor from Open
 * starts with the pattern Path, in which tiles 0, 1, 3 and 5 are correct and tile 2 is a mistake.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using TileState = PatternStepTile.TileState;

namespace Vimbrel.Tests.Puzzles;

/// <summary>Tests floors of step tiles, on which the hero must dance in a given pattern.</summary>
public sealed class StepTileTests
{
    /// <summary>
    /// A tile's index is y * width + x, so the glow points of Path are tiles 0 and 1. Two patterns
    /// are invalid: Short has one value for a floor of 2 by 2, and Astray has a glow point at x = 4
    /// on a floor that is one tile wide. Tests choose patterns by their position in this list and
    /// rely on number 4 being out of range.
    /// </summary>
    private const string Layouts =
        """
        { "savedLayouts": [
            { "name": "Path", "validTiles": [1, 1, 0, 1, 4, 1], "size": { "x": 3, "y": 2 }, "lockable": true,
              "glowPoints": [{ "x": 0, "y": 0 }, { "x": 1, "y": 0 }] },
            { "name": "Open", "validTiles": [1, 0], "size": { "x": 2, "y": 1 }, "lockable": false },
            { "name": "Short", "validTiles": [1], "size": { "x": 2, "y": 2 }, "lockable": true },
            { "name": "Astray", "validTiles": [1], "size": { "x": 1, "y": 1 }, "glowPoints": [{ "x": 0, "y": 0 }, { "x": 4, "y": 0 }] } ] }
        """;

    [Fact]
    public void Stepping_on_every_correct_tile_completes_the_pattern()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        Assert.Equal(5, floor.Tiles.Count(static tile => tile.Object.ActiveSelf));
        // Tile 5 comes before tile 3 here, and the next test goes the other way round, since the
        // order of the steps must not matter.
        Assert.All(new[] { 0, 1, 5, 3 }, tile => floor.Step(game, tile));
        Assert.Equal((true, false), (floor.Completed.AppearEnabled, floor.Failed.AppearEnabled));
        // Tiles that the hero hasn't stepped on must be locked as well.
        Assert.All(floor.Tiles, static tile => Assert.Equal(TileState.Locked, tile.state));
        // Assert.Single fails on a second match, so the lamp must have been switched on exactly
        // once.
        Assert.Single(floor.Completed.Shown, static shown => shown);
    }

    /// <summary>
    /// In the first case, the hero steps on a wrong tile. In the second, he returns to a tile that
    /// is already done, which must fail too.
    /// </summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(0, 1, 0)]
    public void Tile_pattern_can_be_completed_after_a_wrong_step_and_a_reset(params int[] steps)
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        foreach (var tile in steps) floor.Step(game, tile);
        Assert.True(floor.Failed.AppearEnabled);
        Send(floor.Controller, PingParameterType.Reset);
        floor.Away(game);
        foreach (var tile in (int[])[3, 5, 1, 0]) floor.Step(game, tile);
        Assert.Equal((true, false), (floor.Completed.AppearEnabled, floor.Failed.AppearEnabled));
    }

    [Fact]
    public void Turning_back_between_two_tiles_does_not_count_as_a_new_step()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        floor.Stand(game, 0);
        var (here, next) = (floor.Tiles[0].Transform.Position, floor.Tiles[1].Transform.Position);
        // The hero even passes the middle at 0.55, but turns back before the centre of tile 1. If
        // coming back to tile 0 counted as a step, the pattern would fail as it does for the steps
        // 0, 1, 0.
        foreach (var share in (float[])[0.45f, 0.1f, 0.5f, 0.1f, 0.55f, 0.1f])
        {
            floor.Hero.Position = Vector3.Lerp(here, next, share);
            game.Step(0.3);
        }

        Assert.False(floor.Failed.AppearEnabled);
        Assert.Equal([true, false], floor.Tiles.Take(2).Select(static tile => tile.isHighlighted));
        floor.Stand(game, 1);
        Assert.True(floor.Tiles[1].isHighlighted);
    }

    [Fact]
    public void Tile_is_activated_when_the_hero_is_carried_onto_it()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        floor.Stand(game, 0);
        // Moves the hero directly from tile 0 to tile 5, as when something carries him away. Tile 0 isn't notified that he has left it.
        floor.Stand(game, 5);
        // If the interpolator of tile 0 were still at 1, the tile would have stayed in its
        // stepped-on position with nobody on it.
        Assert.Equal((false, true), (floor.Tiles[0].moveInterpolator.t == 1f, floor.Tiles[5].isHighlighted));
    }

    [Fact]
    public void Partly_completed_tile_pattern_can_be_completed_after_loading()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        floor.Step(game, 0);
        floor.Stand(game, 1);
        var save = Snapshot.Write(floor.Controller);
        foreach (var isNew in (bool[])[false, true])
        {
            // A new floor has no steps yet, and the old one has just failed on tile 2, so the
            // progress checked below can come only from the save.
            if (isNew) floor = Open(game);
            else floor.Step(game, 2);
            Snapshot.Read(floor.Controller, save);
            // The hero was on tile 1 when the save was made. Standing there again after loading
            // must not count as a second step, because that would fail the pattern.
            floor.Stand(game, 1);
            Assert.Equal([true, true, false, false, false, false], floor.Tiles.Select(static tile => tile.isHighlighted));
            floor.Step(game, 3);
            floor.Step(game, 5);
            Assert.True(floor.Completed.AppearEnabled);
        }
    }

    /// <summary>Older versions saved colours without their negative components.</summary>
    [Fact]
    public void Completed_tile_has_the_right_colour_after_loading_an_older_save()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        floor.Controller.tileDownColor = new Color(0.5f, 0.5f, -0.5f);
        Send(floor.Controller, PingParameterType.Int, number: 0);
        floor.Step(game, 0);
        game.Step(1.0);
        var right = GlowOf(floor.Tiles[0]);
        // Gives the tile the colour with its blue part cut from -0.5 to 0, as an older save would
        // have it. The save made below is taken in this state, so the right colour must be worked
        // out again on loading.
        floor.Tiles[0].SetGlow(new Color(0.5f, 0.5f, 0f), forceNow: true);
        game.Step(1.0);
        // Makes sure that the cut colour can be told from the right one. Otherwise, the last
        // comparison would prove nothing.
        Assert.NotEqual(right, GlowOf(floor.Tiles[0]));
        Snapshot.Read(floor.Controller, Snapshot.Write(floor.Controller));
        game.Step(1.0);
        Assert.Equal(right, GlowOf(floor.Tiles[0]));
    }

    [Fact]
    public void Tiles_light_up_one_by_one_along_the_path()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        floor.Controller.pathColor = Color.Red;
        Send(floor.Controller, PingParameterType.BoolExtra1, flag: true);
        game.Step(0.3);
        // After 0.3 s, tile 0 alone is lit, and after 0.8 s tile 1 as well. Tile 2 stays dark
        // because it isn't a glow point.
        Assert.Equal([true, false], floor.Tiles.Take(2).Select(Glows));
        game.Step(0.5);
        Assert.Equal([true, true, false], floor.Tiles.Take(3).Select(Glows));
        Send(floor.Controller, PingParameterType.BoolExtra1);
        game.Step(4.0);
        Assert.DoesNotContain(floor.Tiles, Glows);
        // Without randomness, the timing of the wave is fixed, so that after 0.06 s it has begun
        // to move the first tile of the row but not yet the next two.
        floor.Controller.waveRandomness = 0f;
        Send(floor.Controller, PingParameterType.Float, number: (int)PatternStepTileController.Direction.Right);
        game.Step(0.06);
        Assert.Equal([true, false, false], floor.Tiles.Take(3).Select(static tile => tile.moveInterpolator.t > 0f));
        // The wave moves the tiles without the hero, and this must not count as a wrong step.
        Assert.False(floor.Failed.AppearEnabled);
    }

    [Fact]
    public void Path_lights_skip_completed_tiles()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        (floor.Controller.pathColor, floor.Controller.timeBetweenGlow) = (Color.Red, 2f);
        floor.Step(game, 0);
        Send(floor.Controller, PingParameterType.BoolExtra1, flag: true);
        // Tile 0 is done before the lights start, and tile 1 while they are running. Neither may
        // glow afterwards, although both are glow points.
        floor.Step(game, 1);
        game.Step(3.0);
        Assert.DoesNotContain(floor.Tiles, Glows);
    }

    [Fact]
    public void Invalid_tile_pattern_does_not_affect_the_other_patterns()
    {
        using var game = new SteppedGame();
        var floor = Open(game);
        Assert.Contains("Astray", Assert.Single(game.Log).Message);
        Send(floor.Controller, PingParameterType.Int, number: 2);
        // Choosing Short and resetting it five times may add one message in total, not one for
        // each reset.
        for (var i = 0; i < 5; i++) Send(floor.Controller, PingParameterType.Reset);
        Assert.Equal(2, game.Log.Count);
        Send(floor.Controller, PingParameterType.Int, number: 4);
        Assert.Equal("The tile-layout number 4 is out of range", game.Log[^1].Message);
        // The pattern Open has one correct tile, so a single step completes it, and the two bad
        // choices before must have left it usable.
        Send(floor.Controller, PingParameterType.Int, number: 1);
        floor.Step(game, 0);
        Assert.True(floor.Completed.AppearEnabled);
        Assert.Equal(3, game.Log.Count);
    }

    [Fact]
    public void Tile_without_a_pattern_is_toggled_by_each_step()
    {
        using var game = new SteppedGame();
        var (controller, hero) = game.Build(static () =>
        {
            var level = new Level();
            var controller = level.Place<PatternlessStepTileController>();
            var tile = Tile(level);
            // This tile is a child of the controller from the start, whereas Open gives its
            // controller a template to copy.
            tile.Transform.SetParent(controller.Transform);
            MakeEye();
            return (controller, MakeHero());
        });
        game.StepFrames(3);
        var lit = new List<bool>();
        for (var i = 0; i < 3; i++)
        {
            hero.Position = default;
            game.Step(0.4);
            lit.Add(controller.stepTileInstances[0].isHighlighted);
            hero.Position = new Vector3(0f, 0f, -8f);
            game.Step(0.4);
        }

        Assert.Equal([true, false, true], lit);
        // The tile has been lit twice by now, at the first and the third step, yet the count must
        // be 1.
        Assert.Equal(1, controller.SuccessCount);
    }

    /// <summary>
    /// Only the alpha value decides, so a tile can have a colour and still count as dark.
    /// </summary>
    private static bool Glows(PatternStepTile tile) => GlowOf(tile).a > 0.01f;

    /// <summary>
    /// Reads the colour from the renderer, so the tests compare what is drawn and not what the tile
    /// has noted in its own fields.
    /// </summary>
    private static Color GlowOf(PatternStepTile tile)
    {
        var block = new PropertyBlock();
        tile.renderer.GetPropertyBlock(block);
        return block.GetColor(tile.colorGlowProperty);
    }

    /// <summary>
    /// The number goes into both the int and the float parameter, because patterns are chosen with
    /// Int and wave directions with Float.
    /// </summary>
    private static void Send(PatternStepTileController floor, PingParameterType type, int number = 0, bool flag = false) => floor.Ping(null,
        new PingParameter { parameterType = type, intParameter = number, floatParameter = number, boolParameterExtra1 = flag }, 0f, 0);

    private static DancedFloor Open(SteppedGame game)
    {
        // The layouts must be provided before the controller is built, since it reads its patterns
        // from them.
        Resources.Provide(SavedTileLayouts.RESOURCE_PATH, new TextAsset(Layouts));
        var floor = game.Build(static () =>
        {
            var level = new Level();
            var controller = level.Place<PatternStepTileController>("Floor");
            (controller.instantiateTiles, controller.tileTemplate) = (true, Tile(level));
            controller.tileTemplate.Object.SetActive(false);
            var (completed, failed) = (level.Place<Lamp>("Completed"), level.Place<Lamp>("Failed"));
            controller.onComplete.Add(completed);
            controller.onFailure.Add(failed);
            MakeEye();
            return new DancedFloor(controller, MakeHero(), completed, failed);
        });
        game.StepFrames(3);
        // Unlocks the tiles once the first frames have set up the floor, because the tests step on
        // them right after this method returns.
        floor.Controller.LockAll(false);
        game.StepFrames(2);
        return floor;
    }

    private static Transform MakeHero()
    {
        var hero = Level.Hero(new Vector3(0f, 0f, -8f));
        var body = hero.Get<CharacterController>()!;
        (body.Radius, body.Height, body.Center) = (0.3f, 1.4f, new Vector3(0f, 0.7f, 0f));
        return hero;
    }

    private static void MakeEye()
    {
        var eye = new SceneObject("Eye").Add<Camera>();
        eye.Transform.SetPlacement(new Vector3(0f, 20f, 0f), Quaternion.Euler(90f, 0f, 0f));
    }

    private static PatternStepTile Tile(Level level)
    {
        var tile = level.Place<PatternStepTile>("Tile");
        var shape = new SceneObject("Shape");
        shape.Transform.SetParent(tile.Transform);
        shape.Add<MeshFilter>().SharedMesh = Shapes.Cube(1f);
        tile.renderer = shape.Add<MeshRenderer>();
        // The trigger is 1.6 wide around a shape of width 1, so it reaches 0.3 past each side and
        // notices the hero before he is above the shape.
        tile.trigger = tile.Object.Add<BoxCollider>();
        (tile.trigger.IsTrigger, tile.trigger.Size) = (true, new Vector3(1.6f, 1f, 1.6f));
        // A tile takes 0.1 s to move in or out, so the 0.3 s of Stand and Away are enough for the
        // whole movement.
        tile.moveInterpolator = tile.Object.Add<TInterpolator>();
        (tile.moveInterpolator.durationIn, tile.moveInterpolator.durationOut) = (0.1f, 0.1f);
        return tile;
    }

    private sealed record DancedFloor(PatternStepTileController Controller, Transform Hero, Lamp Completed, Lamp Failed)
    {
        public PatternStepTile[] Tiles => Controller.stepTileInstances;

        /// <summary>
        /// Puts the hero on the tile without crossing the ones in between and leaves him there, so
        /// two calls in a row carry him from tile to tile.
        /// </summary>
        public void Stand(SteppedGame game, int tile)
        {
            Hero.Position = Tiles[tile].Transform.Position;
            game.Step(0.3);
        }

        /// <summary>
        /// Ends with the hero off the floor, so that the next step enters its tile from outside. It
        /// takes 0.6 s of game time.
        /// </summary>
        public void Step(SteppedGame game, int tile)
        {
            Stand(game, tile);
            Away(game);
        }

        public void Away(SteppedGame game)
        {
            Hero.Position = new Vector3(0f, 0f, -8f);
            game.Step(0.3);
        }
    }
}
