using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class ChimneyRehearsal
{
    [Fact]
    public void Chimney_level_can_be_finished()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W02_L06"];
        WholeGame.Launch();
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W02_L06).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void First_bomb_in_the_chimney_does_not_hurt_a_hero_who_stands_still()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W02_L06"];
        WholeGame.Launch();
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        player.Go(6f, 5f);
        var hearts = PlayerManager.Health!.Health;
        // The next bomb must not be thrown before the first one has exploded.
        player.Until(static () => Lumps() == 1, "the first lump");
        player.Until(static () => Lumps() == 0, "it has burst");
        Assert.Equal(hearts, PlayerManager.Health.Health);
    }

    [Fact]
    public void First_objective_in_the_chimney_does_not_cover_the_stoker()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L06");
        ObjectiveUI? line = null;
        new Rehearsal(game).Until(() => (line ??= SceneObject.FindFirst<ObjectiveUI>()) is { Alpha: 1f }, "the objective is shown");
        var text = line!.textBox.Transform.TransformPoint(line.textBox.GetCharacter(0).BottomLeft);
        var stoker = SceneObject.Find("Stoker in the window")!.GetInChildren<Renderer>()!.Bounds;
        var hat = CameraManager.Camera!.WorldToScreen(stoker.center with { y = stoker.Max.y });
        Assert.True(text.y > hat.y, $"The text is at {text.y}, the hat at {hat.y}.");
    }

    [Fact]
    public void Gas_cannot_be_heard_before_it_appears()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L06");
        new Rehearsal(game).Begin();
        var ear = AudioListenerManager.Position;
        foreach (var sound in (string[])["KettleBoil", "GasHiss"])
        {
            var playing = Arena.All<AudioSource>().FindAll(source => source.IsPlaying && source.Clip!.Name == Sounds.Of(sound)[0].Name);
            Assert.NotEmpty(playing);
            Assert.All(playing, source => Assert.True(Vector3.Distance(source.Transform.Position, ear) > source.MaxDistance));
        }
    }

    [Fact]
    public void Each_hit_on_the_bellows_removes_the_gas_for_four_seconds()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L06");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        PlayerManager.Health!.isInvulnerable = true;
        player.Go(1.9f, 4.4f);
        var gas = SceneObject.Find("Left gas comes back")!.Get<PingableRelay>()!;
        gas.transmit = true;
        gas.AppearPinged(null, new PingParameter());
        player.Until(IsThick, "there is gas", 5.0);
        player.Face(1.9f, 6f);
        player.Strike();
        player.Wait(3.0);
        player.Strike();
        player.Wait(2.5);
        Assert.False(IsThick());
        player.Until(IsThick, "it has come back", 3.0);

        static bool IsThick() => SceneObject.Find("Gas at 3")!.GetInChildren<PoisonGasCoughZone>()!.Get<SphereCollider>()!.Enabled;
    }

    [Fact]
    public void Coal_and_tentacles_that_have_grown_from_bombs_are_gone_after_loading()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L06");
        var player = new Rehearsal(game);
        player.Begin();
        var bombs = Place("Stoker").Get<ThrowBombsPingable>()!.projectileTemplates;
        PoolManager.Allocate(bombs.OfType<ObjectSpawnerProjectile>().Single().toSpawn, Rehearsal.Hero + Vector3.Right * 2f);
        player.Until(static () => Arena.All<Ratacle>().Exists(static one => one.InCombat), "it comes out of the ground");
        PoolManager.Allocate(bombs.OfType<BombProjectile>().Single());
        player.GoBack();
        Assert.Empty(Arena.All<Ratacle>());
        Assert.Empty(Arena.All<BombProjectile>());
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        var fencer = new Fencer(player);
        fencer.Fight(9.5f, 6.5f, static () => Place("Wall").Position.y < -8.9f, "two lumps have come back to him");
        look("pipes");
        fencer.Fight(9.5f, 6.5f, static () => Place("Upper wall").Position.y < -17.9f, "four more");
        look("sky");
        fencer.Fight(9.5f, 4.6f, static () => VariableManager.Get(Variable.PlagueDefeated) == 1, "it has struck six");
        // The hero must not be able to walk into the stoker, whose coat would hide him.
        Assert.Throws<TimeoutException>(() => player.Go(9.5f, 8.4f, atMost: 2.0));
        player.Steer(default);
        player.Until(static () => Place("Rail").Position.y < -1.5f, "the way down is open", 40.0);
        look("six");
        // The clerk has come up the stairs, and is visible on the floor.
        Assert.InRange(Place("Clerk").Position.y, -0.05f, 0.05f);
        player.Go(16.5f, 3.5f);
        Assert.Equal("OBJECTIVE_W00_LIGHT", ObjectiveManager.Objective);
        player.Steer(Vector3.Right);
        player.Until(static () => SceneManager.IsUnderWay, "he rides down");
    }

    private static int Lumps()
    {
        var lumps = new List<GenericBombProjectile>();
        SceneObject.FindAll(lumps);
        return lumps.FindAll(static lump => lump.State != GenericBombProjectile.BombState.Idle).Count;
    }

    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
