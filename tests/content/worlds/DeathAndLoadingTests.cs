using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Content.W01;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>After a death or a restart of the game, the hero must find the room as he left it.</summary>
public sealed class DeathAndLoadingTests
{
    [Fact]
    public void Music_still_plays_after_the_hero_has_died()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        foreach (var (entry, beat) in (KeyValuePair<SceneEntryPoint, DialogueEvent>[])
            [new(SceneEntryPoint.W02_L06_E01, DialogueEvent.PlagueThrow), new(SceneEntryPoint.W03_L01_E01, DialogueEvent.PathwayEvent)])
        {
            player.Enter(entry);
            // The hero dies twice: with a save from before the music started, then with a later one.
            foreach (var seconds in (double[])[0.0, 7.0])
            {
                player.Wait(seconds);
                if (seconds > 0.0) player.GoBack();
                List<double> told = [];
                DialogueManager.Instance.AddSubscriber(() => told.Add(Sound.Clock), beat);
                player.Fall();
                var music = SceneObject.FindFirst<Band>()!.leader;
                Assert.Same(music, DeprecatedAudioManager.Instance!.AudioSource);
                player.Until(() => told.Count > 2, $"the band plays behind {entry}", 60.0);
                for (var i = 1; i < told.Count; i++) Assert.InRange(told[i] - told[i - 1], 0.2, 20.0);
            }
        }
    }

    [Fact]
    public void Hero_who_dies_in_the_orchard_returns_to_the_last_checkpoint()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        player.Enter(SceneEntryPoint.W01_L01_E01);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        player.Go(15f, 4.2f);
        player.Go(29f, 4.2f);
        player.Fall();
        Assert.InRange(Rehearsal.Hero.x, 25f, 27f);
    }

    [Fact]
    public void Gas_in_the_chimney_can_be_removed_after_loading()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        player.Enter(SceneEntryPoint.W02_L06_E01);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        PlayerManager.Health!.isInvulnerable = true;
        var stoker = SceneObject.FindFirst<ThrowBombsPingable>()!;
        for (var hit = 0; hit < 2; hit++) stoker.onReturnedToSender.Invoke(stoker, true, 0f);
        player.Until(static () => Clouds() == 4, "the second floor has gas");
        player.GoBack();
        Assert.Equal(4, Clouds());
        player.StrikeFrom(3f, 6f, Vector3.Left, static () => Clouds() == 2, "the left bellows blow it away");
        player.GoBack();
        Assert.Equal(2, Clouds());
        player.Until(static () => Clouds() == 4, "it comes back");

        static int Clouds() => Arena.All<PoisonGasCloud>().FindAll(static cloud => cloud.AppearEnabled).Count;
    }

    [Fact]
    public void Uncollected_stars_are_saved_but_uncollected_hearts_are_not()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        player.Enter(SceneEntryPoint.W01_L02_E01);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        var spills = Arena.All<OrbSpawnPingable>();
        var stars = spills.Find(static spill => spill.spawnInfos[0].orbTemplate is XPOrb)!;
        var hearts = spills.Find(static spill => spill.spawnInfos[0].orbTemplate is HealthOrb)!;
        var before = PlayerManager.Health!.XP;
        player.GoBack();
        stars.Spawn(2);
        player.Wait(1.0);
        Load(Way.LoadCheckpoint);
        Assert.Equal((0, 0), (Lying<XPOrb>(), Lying<HealthOrb>()));

        stars.Spawn(2);
        hearts.Spawn(1);
        player.Wait(1.0);
        var places = Places();
        player.GoBack();
        Assert.Equal((2, 0), (Lying<XPOrb>(), Lying<HealthOrb>()));
        foreach (var star in Arena.All<XPOrb>()) star.FlyToHero();
        player.Wait(1.0);
        Assert.Equal((0, before + 2), (Lying<XPOrb>(), PlayerManager.Health!.XP));
        Load(Way.LoadCheckpoint);
        Assert.Equal((2, before), (Lying<XPOrb>(), PlayerManager.Health!.XP));
        Load(Way.Continue);
        Assert.Equal((2, before), (Lying<XPOrb>(), PlayerManager.Health!.XP));
        Assert.Equal(places, Places());

        void Load(Way way)
        {
            if (way == Way.LoadCheckpoint) SceneManager.SetBack(way);
            else SceneManager.LoadScene(SceneManager.EntryPoint, SceneManager.LoadMode.DirectTransition, doSave: false);
            player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists, "the picture returns");
        }

        static Vector3[] Places() => [.. Arena.All<XPOrb>().Select(static star => star.Position).OrderBy(static place => place.x)];
        static int Lying<T>() where T : Orb => Arena.All<T>().Count;
    }

    [Fact]
    public void Keepsake_on_its_way_to_the_hero_is_neither_lost_nor_doubled_by_loading()
    {
        using var game = new SteppedGame();
        FirstVisit.Begin(game, SceneEntryPoint.W01_L02_E01);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        player.GoBack();
        var before = PlayerManager.Health!.XP;
        Leave();
        SceneManager.SetBack(Way.LoadCheckpoint);
        player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.CanWalk, "he is back at the checkpoint");
        player.Wait(3.0);
        Assert.Equal(before, PlayerManager.Health.XP);

        Leave();
        player = WholePlayTests.Tomorrow(game);
        player.Wait(3.0);
        Assert.Equal(before + 1, PlayerManager.Health!.XP);

        void Leave()
        {
            var keepsake = SceneObject.FindFirst<KeepsakePingable>()!;
            PlayerManager.Position = keepsake.Transform.Position with { y = 0f };
            keepsake.AppearPinged(null, new PingParameter());
            player.Wait(0.5);
            Assert.Single(Arena.All<Bauble>());
        }
    }

    [Fact]
    public void Way_back_from_the_toad_fight_stays_closed_after_loading()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        player.Enter(SceneEntryPoint.W03_L03_E01);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        Assert.False(IsShut());
        PlayerManager.Position = new Vector3(-9.6f, 0f, 0f);
        player.Until(IsShut, "the way back is shut");
        player.Go(-6f, 0f);
        player.GoBack();
        Assert.True(IsShut());

        static bool IsShut() => SceneObject.Find("No way back onto the bars")!.Get<BoxCollider>()!.Enabled;
    }

    [Fact]
    public void Hero_flying_on_a_star_lands_safely_after_loading()
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_NEWGAME");
        WholePlayTests.Arrive(game, "W00_L01");
        var player = new Rehearsal(game);
        player.Enter(SceneEntryPoint.W00_L00_E01);
        player.Wait(2.0);
        Assert.False(PlayerManager.CanWalk);
        player = WholePlayTests.Tomorrow(game);
        player.Wait(0.5);
        Assert.True(PlayerManager.CanWalk);

        player.Enter(SceneEntryPoint.W00_L00_E04);
        player.Wait(1.5);
        Assert.False(PlayerManager.CanWalk);
        // Loading a checkpoint closes the pause menu, but the game must stay paused until the screen has faded in.
        player.Press(DeviceControl.Start);
        player.Wait(0.2);
        Assert.True(TimeManager.IsPaused);
        Assert.True(SceneManager.SetBack(Way.LoadCheckpoint));
        player.Until(static () => !SceneManager.IsUnderWay, "he is back");
        player.Wait(0.1);
        Assert.True(PlayerManager.InState(PlayerState.Waiting), "after the first snapshot");
        player.Wait(1.0);
        player.GoBack();
        player.Wait(0.1);
        Assert.True(PlayerManager.InState(PlayerState.Waiting), "after a later one");
        player = WholePlayTests.Tomorrow(game);
        Assert.False(PlayerManager.CanWalk);
        player.Until(static () => PlayerManager.CanWalk, "he may go");
        Assert.InRange(Rehearsal.Hero.y, -0.01f, 0.02f);
    }

    [Fact]
    public void Dancers_fight_again_without_black_bars_if_a_checkpoint_is_loaded_while_the_loom_falls()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        player.Enter(SceneEntryPoint.W01_L06_E01);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        PlayerManager.Health!.isInvulnerable = true;
        // The black bars of the entrance disappear first.
        player.Wait(2.0);
        player.GoBack();
        SceneObject.Find("The fall")!.Get<BlackBarsPingable>()!.SetActive(true);
        SceneObject.FindFirst<DanceOverPingable>()!.AppearPinged(null, new PingParameter());
        player.Wait(1.0);
        SceneManager.SetBack(Way.LoadCheckpoint);
        player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.CanWalk, "he is back");
        Assert.Equal(0f, IngameUIManager.BlackBars!.Cover);
        player.Go(8f, 4f);
        player.Wait(4.0);
        Assert.NotEmpty(SpiderManager.Instance.ActiveSpiders);
    }

    /// <summary>The bars were shown when he left the square through a door. That is saved, but the scene is over.</summary>
    [Fact]
    public void Black_bars_from_the_last_visit_do_not_appear_again()
    {
        using var game = new SteppedGame();
        FirstVisit.Begin(game, SceneEntryPoint.W03_L03_E01);
        FirstVisit.Enter(game, SceneEntryPoint.W00_L00_E04);
        new Rehearsal(game).Until(static () => PlayerManager.CanWalk, "the star has brought him up");
        Assert.Equal(0f, IngameUIManager.BlackBars!.Cover);
    }

    [Fact]
    public void Hero_stands_on_the_ground_after_the_game_has_been_closed_during_a_jump()
    {
        using var game = new SteppedGame();
        FirstVisit.Begin(game, SceneEntryPoint.W00_L00_E02);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "he can walk");
        player.Walk(new Vector3(1.3f, 0.8f, 2.8f));
        player.Steer(Vector3.Back);
        player.Until(static () => PlayerManager.InState(PlayerState.Jumping), "he jumps over the river");
        player.Wait(0.05);
        player.Steer(default);
        WholePlayTests.Tomorrow(game);
        Assert.InRange(Rehearsal.Hero.y, 0.7f, 0.9f);
    }

    private static Rehearsal Begin(SteppedGame game)
    {
        WholeGame.Launch("W00_L99");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && !SceneManager.IsUnderWay, "he is there");
        return player;
    }
}
