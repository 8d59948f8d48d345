using System;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Content.W03;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class StairRehearsal
{
    [Fact]
    public void Dark_stair_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L01");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W03_L01).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void Lamps_cannot_be_lit_before_the_spiders_are_beaten()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z > 2.5f, "he has walked in");
        PlayerManager.Health!.isInvulnerable = true;
        player.Go(-2.5f, 8.9f);
        player.Go(3.5f, 8.9f);
        player.Go(3.5f, 13.3f);
        player.Wait(1.5);
        Assert.Equal("OBJECTIVE_W03_GREATLAMP", ObjectiveManager.Objective);
        player.StrikeFrom(0.5f, 15.3f, Vector3.Forward, static () => !IsOn("Long breath"), "the great lamp burns");
        Assert.Equal("OBJECTIVE_W03_01", ObjectiveManager.Objective);
        player.Go(-3f, 28.6f);
        player.Go(-4.5f, 28.6f);
        player.Face(-4.5f, 29.5f);
        var hasBounced = false;
        player.AfterFrame = () => hasBounced |= PlayerManager.Fight!.IsRepelling;
        player.Strike(3);
        player.AfterFrame = null;
        Assert.True(hasBounced);
        Assert.False(Place("Lamp 1").Object.GetInChildren<NightLamp>()!.isLit);

        player.Enter(SceneEntryPoint.W03_L01_E01);
        player.Until(static () => PlayerManager.CanWalk, "he is back");
        PlayerManager.Health!.isInvulnerable = true;
        player.Go(-2.5f, 8.9f);
        player.Go(3.5f, 8.9f);
        player.Go(3.5f, 13.3f);
        new Fighter(player).Fight(0f, 15f, static () => IsOn("Short breath"), "the spitters are beaten");
        player.StrikeFrom(-4.5f, 28.6f, Vector3.Forward,
            static () => Place("Lamp 1").Object.GetInChildren<NightLamp>()!.isLit, "now it takes fire");

        // The player may have missed a lamp. The umbrella must therefore start another round after it has reached its last stop.
        var umbrella = Place("Travelling umbrella");
        var hops = umbrella.Object.Get<StepMoverPingable>()!;
        hops.SetDestination(hops.stateParent.ChildCount - 1, 0f);
        player.Wait(1.0);
        umbrella.Object.Get<GoesAhead>()!.AppearPinged(null, new PingParameter());
        player.Wait(1.0);
        Assert.Equal(new Vector3(-4.5f, 4.8f, 28.2f), umbrella.Position);
    }

    [Fact]
    public void Gentleman_on_the_stairs_turns_to_face_the_hero_when_he_is_near()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z > 2.5f, "he has walked in");
        player.Go(1.7f, 2.6f);
        player.Wait(3.0);
        var man = Place("Gentleman");
        Assert.InRange(Vector3.Angle(man.Forward, (Rehearsal.Hero - man.Position) with { y = 0f }), 0f, 10f);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z > 2.5f, "he has walked in");
        look("landing");
        Assert.Equal(2, Drops());
        var hearts = PlayerManager.Health!.Health;
        player.Until(static () => IsWaveAt(7.5f), "a wave comes");
        look("wave");
        player.Until(static () => !IsWaveAt(7.5f), "it breaks at the landing");
        player.Go(-2.5f, 8.3f);
        Pass(player);
        player.Go(-2.5f, 8.9f);
        player.Go(3.5f, 8.9f);
        Pass(player);
        look("crossed");
        player.Go(3.5f, 13.3f);
        Pass(player);
        Assert.Equal(hearts, PlayerManager.Health.Health);
        player.StrikeFrom(0.5f, 15.3f, Vector3.Forward, static () => !IsOn("Long breath"), "the great lamp burns");
        look("lamp");
        new Fighter(player).Fight(0f, 15f, static () => IsOn("Short breath"), "the spitters are beaten");
        look("beaten");
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W03_LAMPS", "he is asked for the lamps");
        player.Go(0f, 14f);
        player.Until(static () => Place("Travelling umbrella").GetChild(0).LocalPosition.Length > 0.3f, "the umbrella calls from afar");
        look("calls");

        player.Go(-2.5f, 19.4f);
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W03_UMBRELLA", "he is told to strike the umbrella");
        StrikeAbove(player, -2.5f, 19.6f, static () => Place("Travelling umbrella").Position.z > 24f, "the umbrella hops");
        Assert.Equal("OBJECTIVE_W03_LAMPS", ObjectiveManager.Objective);
        // The number of necessary hits varies, because a single hit may light two lamps or none. After a hit that lights none, the umbrella
        // comes back and can be hit again.
        for (var lamp = 0; lamp < 12; lamp++)
        {
            player.Wait(0.8);
            // If a wave of darkness has defeated the hero, he continues from below the yellow umbrella.
            player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.CanWalk, "he stands there");
            if (!IsOn("Short breath")) break;
            var umbrella = Place("Travelling umbrella").Position;
            player.Go(umbrella.x, umbrella.z - 0.9f);
            Pass(player);
            if (lamp == 2) look("top");
            StrikeAbove(player, umbrella.x, umbrella.z - 0.9f,
                () => Place("Travelling umbrella").Position.x != umbrella.x || !IsOn("Short breath"), $"blow {lamp} at the top");
        }

        player.Until(static () => !IsOn("Short breath"), "all lamps burn");
        // The drops fade out slowly.
        Assert.Equal(1, Drops());
        player.Go(0f, 29f);
        player.Wait(1.5);
        Assert.Equal("OBJECTIVE_W03_DOOR", ObjectiveManager.Objective);
        look("over");
        player.Wait(2.5);
        Assert.Equal(0, Drops());
        Assert.DoesNotContain(Arena.All<Nodding>(), static flower => flower.Enabled || flower.Transform.LocalPosition.y < 0.79f);
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>
    /// Attacks until a condition is true. If a wave of darkness washes the hero down, he climbs up again around the flower boxes.
    /// </summary>
    private static void StrikeAbove(Rehearsal player, float x, float z, Func<bool> until, string what)
    {
        for (var falls = 0; falls < 6; falls++)
        {
            // Turns the hero forwards first, because a sideways hit would move the umbrella and miss the lamp behind it.
            player.Face(x, z + 2f);
            player.Face(x, z + 2f);
            player.StrikeFrom(x, z, Vector3.Forward, () => until() || Rehearsal.Hero.z < 12f, what);
            if (until()) return;
            player.Wait(1.0);
            if (Rehearsal.Hero.z < 8.6f)
            {
                player.Go(-2.5f, 8.3f);
                player.Go(-2.5f, 8.9f);
            }

            player.Go(3.5f, Math.Max(Rehearsal.Hero.z, 8.9f));
            player.Go(3.5f, 13.3f);
            Pass(player);
        }

        Assert.Fail($"He was washed down again and again, before {what}.");
    }

    /// <summary>Waits until a wave of darkness has passed the hero.</summary>
    private static void Pass(Rehearsal player)
    {
        // If the last lamp already burns, no more waves of darkness come.
        player.Until(static () => IsWaveAt(Rehearsal.Hero.z + 2f) || !(IsOn("Long breath") || IsOn("Short breath")), "a wave reaches him");
        player.Until(static () => !IsWaveAt(Rehearsal.Hero.z + 2f) || IsWaveAt(Rehearsal.Hero.z - 2f), "it has gone by");
        player.Wait(0.3);
    }

    /// <summary>Returns how many of the two sounds of falling drops are audible.</summary>
    private static int Drops() => Arena.All<AudioSource>().FindAll(static source =>
        source is { IsPlaying: true, Volume: > 0f, Name: "Heavy drops" or "Fine drops" }).Count;

    private static bool IsWaveAt(float z) => Arena.All<Darkness>().Exists(wave => wave.Transform.Position.z < z);
    private static bool IsOn(string breath) => SceneObject.Find(breath)!.Get<DialogueEventRelayPingable>()!.transmit;
    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
