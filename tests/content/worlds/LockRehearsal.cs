using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Content.W02;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class LockRehearsal
{
    private const float Step = W02L04.Step;

    [Fact]
    public void Lock_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L04");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W02_L04).WalkAll().TurnBack();
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        player.ReopenAll();
    }

    [Theory]
    [InlineData(8.2f, 11.2f, 0.8f, -0.6f)]
    [InlineData(6f, 9f, 1f, 0f)]
    public void Hero_who_follows_the_railing_or_the_edge_jumps_down_through_the_gap(float fromX, float fromZ, float wayX, float wayZ)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L04");
        var play = new Rehearsal(game);
        play.Begin();
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_ARROW", "he is told to follow the arrow", 20.0);
        play.Go(fromX, fromZ);
        play.Steer(new Vector3(wayX, 0f, wayZ));
        play.Until(static () => Rehearsal.Hero.y < 0.1f, "the hero on the raft");
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_ICE", "he is told to take the tentacle's ice", 6.0);
        play.Until(static () => SceneObject.Find("Held ice")!.Get<SpriteRenderer>()!.Enabled, "ice in the tentacle's leaves");
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    public void Tentacles_that_rise_together_are_quieter(int level, int count)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L04");
        var play = new Rehearsal(game);
        play.Begin();
        var foes = Arena.All<Ratacle>().FindAll(foe => foe.Name.StartsWith($"Tentacle {level}", StringComparison.Ordinal));
        Assert.Equal(count, foes.Count);
        foreach (var foe in foes)
        {
            (foe.forceHidden, foe.relocateOnAppear) = (false, false);
            PlayerManager.Position = foe.Transform.Position;
            play.Until(() => foe.setup.appearAudio!.IsPlaying, "it rises");
            Assert.Equal(0.6f, foe.setup.appearAudio!.audioSource!.CachedAudioSource.Volume);
        }
    }

    [Fact]
    public void Hero_cannot_reach_the_last_ice_cubes_until_the_water_has_risen()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L04");
        var play = new Rehearsal(game);
        play.Begin();
        play.Go(2f, 9.8f);
        play.Steer(Vector3.Back);
        play.Wait(1.5);
        Assert.Equal(3f * Step, Rehearsal.Hero.y, 0.1f);
    }

    [Theory]
    [InlineData("First kettle")]
    [InlineData("Fourth kettle")]
    public void Hero_can_use_a_kettle_from_the_left_and_from_the_right(string name)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L04");
        new Rehearsal(game).Begin();
        var kettle = SceneObject.Find(name)!.Transform;
        foreach (var side in (float[])[-1.2f, 1.2f])
        {
            PlayerManager.Position = kettle.Position + new Vector3(side, 0f, 0.3f);
            game.StepFrames(3);
            Assert.Equal(name, PlayerManager.Interact!.NearestInteractable?.Name);
        }
    }

    [Fact]
    public void Water_from_the_pipe_pushes_the_hero_away_only_while_it_flows()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L04");
        var play = new Rehearsal(game);
        play.Begin();
        var stream = SceneObject.Find("Gush")!.Get<ControlledCollider>()!;
        play.Until(() => stream.ColliderState == ColliderState.Disabled, "the pipe at rest");
        var dry = new Vector3(20.8f, Step, 5.4f);
        PlayerManager.Position = dry;
        play.Wait(0.5);
        Assert.Equal(dry.z, Rehearsal.Hero.z, 0.05f);

        play.Until(() => stream.ColliderState == ColliderState.EnabledTrigger, "the water");
        play.Wait(1.0);
        var away = Rehearsal.Hero.z;
        Assert.True(away < dry.z - 1f, $"He stands at {away}.");

        // Moves the hero back to the start of the stream and waits until the water stops. Then the stream must not move him any more.
        PlayerManager.Position = dry;
        play.Until(() => stream.ColliderState == ColliderState.Disabled, "the pipe at rest again");
        away = Rehearsal.Hero.z;
        play.Wait(1.0);
        Assert.Equal(away, Rehearsal.Hero.z, 0.05f);
    }

    [Fact]
    public void Objective_names_the_red_bell_until_the_hero_has_rung_it()
    {
        using var game = new SteppedGame();
        var play = CoolFirstKettle(game);
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_REDBELL", "he is told to ring the bell", 12.0);
        RingBell(play);
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_07", "he is told to fill the lock again", 1.0);
    }

    [Fact]
    public void Hero_cannot_go_down_to_the_lower_floor_while_the_water_rises()
    {
        using var game = new SteppedGame();
        var play = BeginFlood(game);
        play.Go(3.6f, 3.8f);
        play.Go(3.6f, 2f);
        play.Steer(Vector3.Right);
        Rises(play, 1);
        Assert.Equal(Step, Rehearsal.Hero.y, 0.1f);
    }

    /// <summary>In earlier versions, the hero could be enclosed below the water and save the game there.</summary>
    [Fact]
    public void Hero_below_the_water_can_come_up_after_loading()
    {
        using var game = new SteppedGame();
        var play = BeginFlood(game);
        PlayerManager.Position = new Vector3(14f, 0f, 2f);
        Rises(play, 1);
        play.GoBack();
        play.Go(7f, 2f);
        play.Go(4f, 2f);
        play.Go(4f, 4f);
        play.Go(14f, 4f);
        Assert.Equal(Step, Rehearsal.Hero.y, 0.1f);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal play, Action<string> look)
    {
        play.Begin();
        play.Go(6f, 9.9f);
        play.Steer(Vector3.Right);
        play.Until(static () => Rehearsal.Hero.y < 0.1f, "the hero on the raft");
        play.Steer(default);

        Beat(play, 0);
        Take(play, InventoryItemType.ICECUBES, 14f, 5.4f);
        play.Go(9.5f, 2f);
        play.Go(4.5f, 2f);
        Cool(play, "First kettle", 3.5f, 3.6f, Variable.KettleGuy01);
        var shallows = SceneObject.Find("Shallows")!.Transform;
        play.Until(() => shallows.LocalScale.z > 0.9f, "water in the basin");
        play.Until(() => shallows.LocalScale.z < 0.1f, "the basin empty again");
        RingBell(play);
        Rises(play, 1);
        look("low water");

        play.Go(8f, 4f);
        play.Go(14f, 4f);
        Beat(play, 1);
        play.Go(18f, 4f);
        play.Go(22.6f, 3.6f, 40.0);
        Take(play, InventoryItemType.ICECUBES_02, 22.6f, 4.5f);
        Take(play, InventoryItemType.ICECUBES_03, 23.8f, 4.5f);
        play.Go(24f, 3.6f);
        play.Go(26f, 3.7f);
        play.Go(26f, 6.7f);
        Cool(play, "Third kettle", 24.8f, 6.9f, Variable.KettleGuy03);
        Cool(play, "Second kettle", 22.6f, 6.9f, Variable.KettleGuy02);
        Rises(play, 2);

        play.Go(14f, 7f);
        look("slime");
        Beat(play, 2);
        play.Go(10f, 7f);
        Take(play, InventoryItemType.ICECUBES_04, 5.5f, 7.5f);
        play.Go(4f, 6.8f);
        play.Go(2f, 6.8f);
        play.Go(2f, 9.6f);
        Cool(play, "Fourth kettle", 4.5f, 9.7f, Variable.KettleGuy04);
        Rises(play, 3);

        Take(play, InventoryItemType.ICECUBES_04, 4.5f, 9.7f);
        Assert.Equal("OBJECT_KETTLEGUY",
            SceneObject.Find("Fourth kettle")!.Get<InteractButtonHintPingable>()!.GetHints()!.LOCALIZATION_title);
        play.Go(24f, 9.7f);
        Cool(play, "Fifth kettle", 24.5f, 9.7f, Variable.KettleGuy05);
        play.Wait(1.5);
        play.Go(26f, 10.4f);
        play.Go(28f, 10.5f);
        look("high");
        play.Steer(Vector3.Right);
        play.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Starts the level, cools the first kettle, and rings the red bell, so that the water is about to rise.</summary>
    private static Rehearsal BeginFlood(SteppedGame game)
    {
        var play = CoolFirstKettle(game);
        RingBell(play);
        return play;
    }

    private static Rehearsal CoolFirstKettle(SteppedGame game)
    {
        WholeGame.Launch("W02_L04");
        var play = new Rehearsal(game);
        play.Begin();
        InventoryManager.Instance!.AddInventoryItem(InventoryItemType.ICECUBES, silent: true);
        PlayerManager.Position = new Vector3(3.5f, Step, 3.6f);
        Cool(play, "First kettle", 3.5f, 3.6f, Variable.KettleGuy01);
        return play;
    }

    private static void RingBell(Rehearsal play)
    {
        play.Go(6.9f, 3.9f);
        play.Face(6.9f, 5f);
        play.Strike();
    }

    /// <summary>Waits until the raft has risen to a water level, and checks that no experience stars are left below the water.</summary>
    private static void Rises(Rehearsal play, int level)
    {
        play.Until(() => SceneObject.Find("Raft")!.Transform.Position.y > Step * level - 0.01f, $"the raft at {level}", 40.0);
        var stars = new List<XPOrb>();
        play.Until(() =>
        {
            stars.Clear();
            SceneObject.FindAll(stars);
            return !stars.Exists(static star => star.CanBeCollected);
        }, "all stars are his", 5.0);
    }

    private static void Take(Rehearsal play, InventoryItemType item, float x, float z)
    {
        // Tries again every second, because an item made of ice may not be ready yet. A dodge can move the hero away in the meantime.
        var asks = 0;
        play.Until(() =>
        {
            if (asks % 60 == 0)
            {
                play.Go(x, z);
                play.Face(x, z + 1f);
            }

            play.Button(DeviceControl.Action1, asks++ % 60 < 3);
            return InventoryManager.Instance?.publicInventoryItems.Contains(item) == true;
        }, $"{item} in the bag");
        play.Button(DeviceControl.Action1, false);
        play.Wait(0.8);
    }

    private static void Cool(Rehearsal play, string name, float x, float z, Variable cool)
    {
        play.Go(x, z);
        play.Face(x, z + 1f);
        play.Give([InventoryItemType.ICECUBES, InventoryItemType.ICECUBES_02, InventoryItemType.ICECUBES_03,
            InventoryItemType.ICECUBES_04]);
        play.Until(() => VariableManager.Get(cool) == 1, name + " cooled");
        play.Wait(0.8);
    }

    private static void Beat(Rehearsal play, int level)
    {
        var foes = new List<Ratacle>();
        SceneObject.FindAll(foes);
        foes.RemoveAll(foe => !foe.Object.Name.StartsWith($"Tentacle {level}", StringComparison.Ordinal));
        new Fencer(play).Fight(14f, 6.5f, () => foes.All(static foe => foe.CurrentState == Ratacle.State.Dead),
            $"the foes of height {level} beaten");
    }
}
