using Engine;
using SceneMappings = Vimbrel.Content.SceneMappings;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class LevelStartTests
{
    [Theory]
    [InlineData(SceneEntryPoint.W01_L01_E02, 1)]
    [InlineData(SceneEntryPoint.W01_L01_E01, 0)]
    public void Start_signal_of_a_level_is_sent_only_at_the_configured_entrances(SceneEntryPoint entry, int greetings)
    {
        using var game = new SteppedGame();
        var (start, bell) = Greeting(game);
        start.entryPoints = [SceneEntryPoint.W01_L02_E01, SceneEntryPoint.W01_L01_E02];
        new SceneObject("Scenes").Add<SceneManager>().sceneMappings = SceneMappings.All;
        SceneManager.EntryPoint = entry;
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        Assert.Equal(greetings, bell.Rings.Count);
    }

    [Fact]
    public void Start_signal_of_a_level_is_not_repeated_after_loading()
    {
        using var game = new SteppedGame();
        var (start, bell) = Greeting(game);
        TimeManager.Instance.PauseGame();
        game.StepFrames(5);
        Assert.Empty(bell.Rings);
        TimeManager.Instance.UnPauseGame();
        Assert.Single(bell.Rings);
        TimeManager.Instance.PauseGame();
        TimeManager.Instance.UnPauseGame();
        Assert.Single(bell.Rings);
        var saved = Snapshot.Write(start);

        var (again, secondBell) = Greeting(game);
        game.StepFrames(1);
        Snapshot.Read(again, saved);
        game.StepFrames(5);
        Assert.Empty(secondBell.Rings);
    }

    [Theory]
    [InlineData(PingSelf.EnableType.None, 0)]
    [InlineData(PingSelf.EnableType.OnFirstLoad, 1)]
    [InlineData(PingSelf.EnableType.OnEveryLoad, 1)]
    [InlineData(PingSelf.EnableType.AfterSecondFrame, 1)]
    public void Object_can_send_a_signal_to_all_its_own_components(PingSelf.EnableType type, int pings)
    {
        using var game = new SteppedGame();
        var (self, first, second) = game.Build(() =>
        {
            var level = new Level();
            Level.Hero();
            var first = level.Place<Bell>();
            var second = level.AddTo<Bell>(first);
            var self = level.AddTo<PingSelf>(first);
            self.enableType = type;
            self.pingThis.Add(Level.Ping(first));
            return (self, first, second);
        });
        Assert.True(self.SetupPingables());
        Assert.False(self.SetupPingables());
        Assert.Equal(2, self.pingThis.collection.Length);
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        Assert.Equal((pings, pings), (first.Rings.Count, second.Rings.Count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Web_over_a_door_is_restored_from_the_saved_state_of_the_door(bool hasKnocked)
    {
        using var game = new SteppedGame();
        var (door, closedGone, closedHangs) = Door();
        door.CanBeUsed = !hasKnocked;
        var saved = Snapshot.Take();

        var (_, gone, hangs) = Door();
        saved.Load();
        game.StepFrames(5);
        Assert.Equal((hasKnocked, !hasKnocked), (gone.Rings.Count > 0, hangs.Rings.Count > 0));
        // The web of the level that was closed no longer reacts.
        Assert.Equal((0, 0), (closedGone.Rings.Count, closedHangs.Rings.Count));

        (UseableRelay Door, Bell Gone, Bell Hangs) Door()
        {
            var parts = game.Build(static () =>
            {
                var level = new Level();
                Level.Hero();
                var web = level.Place<GeometrySquareWebsFixer>();
                var parts = (Door: level.Place<UseableRelay>(), Gone: level.Place<Bell>(), Hangs: level.Place<Bell>());
                web.doorKnockInteraction = parts.Door;
                web.enable.Add(Level.Ping(parts.Gone));
                web.disable.Add(Level.Ping(parts.Hangs));
                return parts;
            });
            game.StepFrames(1);
            return parts;
        }
    }

    private static (LevelStartRelay Start, Bell Bell) Greeting(SteppedGame game)
    {
        var parts = game.Build(static () =>
        {
            var level = new Level();
            Level.Hero();
            return (level.Place<LevelStartRelay>(), level.Place<Bell>());
        });
        parts.Item1.onStart.Add(Level.Ping(parts.Item2));
        return parts;
    }
}
