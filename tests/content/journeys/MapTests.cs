using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the load screen, a map on which a knight moves to the next level.</summary>
public sealed class MapTests
{
    [Theory]
    [InlineData("W00_L00", SceneEntryPoint.W01_L01_E01, 540f, true)]
    [InlineData("W01_L01", SceneEntryPoint.W00_L00_E02, -540f, true)]
    // If the player restarts a level, the knight on the map doesn't move.
    [InlineData("W01_L01", SceneEntryPoint.W01_L01_E01, 0f, true)]
    // If the player continues immediately, the knight has no time to move.
    [InlineData("W00_L00", SceneEntryPoint.W01_L01_E01, 0f, false)]
    public void Map_shows_the_heros_journey_to_the_next_level(string from, SceneEntryPoint to, float way, bool hasTime)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(from);
        game.StepFrames(30);
        var watcher = new Watcher();
        SceneManager.LoadScene(to, SceneManager.LoadMode.UseLoadscreen, doSave: true);
        var start = 0f;
        for (var i = 0; i < 600 && SceneManager.State != SceneManager.SceneState.TargetSceneReady; i++)
        {
            game.StepFrames(1);
            if (Knight is { } waiting) start = waiting.x;
        }

        if (hasTime)
        {
            game.Step(2.0);
            var strings = SceneObject.FindFirst<LoadScreenAudio>()!.backgroundAudio!;
            Assert.True(strings.IsPlayingClip(strings[(int)SceneManager.GetSceneMapping(to).ToWorld()]));
            Assert.Equal(way, (Knight!.Value.x - start) * 1080f / Display.Height, 1f);
            Assert.True(Edge(PersistentUIManager.SavingIndicator!, 1) < Edge(SceneObject.FindFirst<LoadScreenContinueButton>()!, 0),
                "the mark of saving lies on the sign that leads on");
        }

        game.Host.FakeInput.Press(Key.Return);
        game.StepFrames(2);
        game.Host.FakeInput.Release(Key.Return);
        game.Step(2.0);
        watcher.Check();
        Assert.Equal((SceneManager.GetScene(to).ToString(), false, false),
            (Scenes.Active.Name, SceneManager.IsUnderWay, TimeManager.IsPaused));
        Assert.Equal([Scenes.Active], Scenes.Open);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>Returns the height of the lower (0) or upper (1) edge of an element, in pixels from the bottom of the screen.</summary>
    private static float Edge(Component thing, int corner)
    {
        var corners = new Vector3[4];
        ((RectTransform)thing.Transform).GetWorldCorners(corners);
        return corners[corner].y;
    }

    [Theory]
    [InlineData(SceneManager.LoadMode.DirectTransition)]
    [InlineData(SceneManager.LoadMode.UseLoadscreen)]
    public void Level_can_be_left_while_the_map_is_still_closing(SceneManager.LoadMode mode)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        game.StepFrames(30);
        SceneManager.LoadScene(SceneEntryPoint.W01_L01_E01, SceneManager.LoadMode.UseLoadscreen, doSave: true);
        Travel("W01_L01");
        // Starts the next scene transition while the map is still closing and the level is fading in.
        SceneManager.LoadScene(SceneEntryPoint.W01_L02_E01, mode, doSave: true);
        Travel("W01_L02");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);

        void Travel(string to)
        {
            for (var i = 0; i < 900 && (SceneManager.IsUnderWay || Scenes.Active.Name != to); i++)
            {
                if (i % 20 == 0) game.Host.FakeInput.Press(Key.Return);
                else if (i % 20 == 2) game.Host.FakeInput.Release(Key.Return);
                game.StepFrames(1);
            }

            Assert.Equal((to, false), (Scenes.Active.Name, SceneManager.IsUnderWay));
        }
    }

    [Fact]
    public void Map_has_a_route_between_all_connected_levels()
    {
        using var game = new SteppedGame();
        var workshop = new Workshop(game.Host.DataFolder);
        Maps.Add(workshop);
        SceneEntryPoint[][] ways =
        [
            [SceneEntryPoint.W01_L01_E02, SceneEntryPoint.W01_L02_E01], [SceneEntryPoint.W01_L02_E02, SceneEntryPoint.W01_L05_E01],
            [SceneEntryPoint.W01_L05_E02, SceneEntryPoint.W01_L03_E01],
            [SceneEntryPoint.W01_L05_E03, SceneEntryPoint.W01_L04_E01], [SceneEntryPoint.W01_L05_E04, SceneEntryPoint.W01_L06_E01],
            [SceneEntryPoint.W02_L01_E02, SceneEntryPoint.W02_L02_E01],
            [SceneEntryPoint.W02_L02_E02, SceneEntryPoint.W02_L03_E01], [SceneEntryPoint.W02_L01_E03, SceneEntryPoint.W02_L04_E01],
            [SceneEntryPoint.W02_L04_E02, SceneEntryPoint.W02_L05_E01],
            [SceneEntryPoint.W02_L05_E02, SceneEntryPoint.W02_L06_E01], [SceneEntryPoint.W03_L01_E02, SceneEntryPoint.W03_L02_E01],
            [SceneEntryPoint.W03_L02_E02, SceneEntryPoint.W03_L03_E01],
            [SceneEntryPoint.W00_L00_E02, SceneEntryPoint.W01_L01_E01], [SceneEntryPoint.W00_L00_E03, SceneEntryPoint.W02_L01_E01],
            [SceneEntryPoint.W00_L00_E04, SceneEntryPoint.W03_L01_E01],
        ];
        foreach (var way in ways)
        {
            foreach (var (from, to) in new[] { (way[0], way[1]), (way[1], way[0]) })
            {
                var (a, b) = (new SceneInformation(SceneMappings.Of(from)), new SceneInformation(SceneMappings.Of(to)));
                var map = Maps.Make(a.world == World.Thehub ? World.Thehub : b.world!.Value);
                map.Initialize(a, b);
                Assert.False(map.Routes[0].freezeEverything, $"{from} to {to}");
            }
        }
    }

    private static Vector3? Knight => SceneObject.Find("Knight") is { } knight ? knight.Transform.Position : null;
}
