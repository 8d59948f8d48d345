using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Content.W00;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SquareRehearsal
{
    [Fact]
    public void Hero_can_enter_the_mill_but_not_the_town_hall_before_the_first_act()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        player.Until(static () => PlayerManager.PlayerExists && !PlayerManager.CanWalk, "he bows before the curtain");
        PlayEvening(player, static _ => { });
        player.Until(static () => SceneManager.Scene == SceneIdentifier.W01_L01, "he is on his way into the meadow");
        player.ReopenAll();
    }

    [Fact]
    public void Finishing_an_act_opens_the_next_door_in_the_square()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        PlayBetweenActs(new Rehearsal(game) { GoesBackAfter = 9.0 });
    }

    /// <summary>Plays the transitions between the acts: into the town, into the hollow, and into the hollow a second time.</summary>
    internal static void PlayBetweenActs(Rehearsal player)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        player.Enter(SceneEntryPoint.W00_L00_E02);
        PlayNight(player, static _ => { });
        player.Arrive();
        Assert.Equal(SceneIdentifier.W02_L01, SceneManager.Scene);
        VariableManager.Set(Variable.PlagueDefeated, 1);
        player.Enter(SceneEntryPoint.W00_L00_E03);
        PlaySmallHours(player, static _ => { });
        player.Until(static () => SceneManager.Scene == SceneIdentifier.W03_L01, "he is on his way into the hollow");

        // If the hero returns to the square immediately, he must be able to go down into the hollow again.
        player.Arrive();
        player.Enter(SceneEntryPoint.W00_L00_E04);
        player.Until(static () => PlayerManager.CanWalk && Rehearsal.Hero.y > -0.1f, "the star has brought him up");
        player.Wait(1.6);
        player.Go(0f, -4.3f);
        Knock(player, "the star sinks once more");
        player.Until(static () => SceneManager.Scene == SceneIdentifier.W03_L01, "he is in the hollow again");
        player.ReopenAll();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Pressing_the_use_button_on_arrival_does_not_make_the_hero_leave_the_square(byte call)
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        VariableManager.Set(Variable.PlagueDefeated, 1);
        VariableManager.Set(Variable.PhoneDefeatState, call);
        player.Enter(SceneEntryPoint.W00_L00_E01);
        for (var press = 0; press < 20; press++)
        {
            player.Use();
            player.Wait(0.2);
            Assert.False(SceneManager.IsUnderWay);
        }

        player.Wait(2.0);
        Knock(player, "he may leave again");
    }

    [Fact]
    public void Mill_door_makes_a_sound_when_the_hero_knocks_and_enters()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        EnterTerrace(player);
        player.Walk(new Vector3(8.2f, 0f, 3.4f));
        player.Use();
        foreach (var sound in (string[])["Mill door: DoorKnock", "Mill door leaf: Door"])
            player.Until(() => SceneObject.Find(sound)!.Get<AudioSource>()!.IsPlaying, sound, 2.0);
    }

    /// <param name="place">The object at which the hero knocks first.</param>
    /// <param name="pause">Seconds until the second knock.</param>
    /// <param name="thenZ">Where the hero stands for the second knock.</param>
    [Theory]
    [InlineData("Mill", 8.2f, 3.4f, 0.9, 3.4f)]
    [InlineData("Mill", 8.2f, 3.4f, 1.3, 3.4f)]
    [InlineData("Town hall", -0.7f, 3.4f, 1.1, 3.4f)]
    [InlineData("Star", 0f, -4.4f, 1.0, -4.4f)]
    [InlineData("Star, then attic", 0f, -4.4f, 0.5, -5.2f)]
    [InlineData("Attic, then star", 0f, -5.2f, 0.1, -4.4f)]
    public void Hero_who_knocked_twice_is_not_sent_away_when_he_returns_to_the_square(string place, float x, float z, double pause,
        float thenZ)
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        VariableManager.Set(Variable.PlagueDefeated, 1);
        EnterTerrace(player);
        player.Wait(7.0);
        player.Walk(new Vector3(x, 0f, z));
        player.Use();
        player.Wait(pause);
        if (thenZ != z) player.Go(x, thenZ);
        player.Use();
        player.Until(static () => SceneManager.IsUnderWay, $"he leaves by {place}");
        player.Arrive();
        Assert.NotEqual(SceneIdentifier.W00_L00, SceneManager.Scene);
        player.Enter(SceneManager.Scene switch
        {
            SceneIdentifier.W00_L01 => SceneEntryPoint.W00_L00_E01,
            SceneIdentifier.W03_L01 => SceneEntryPoint.W00_L00_E04,
            _ => SceneEntryPoint.W00_L00_E02,
        });
        for (var i = 0; i < 50; i++)
        {
            player.Wait(0.1);
            Assert.False(SceneManager.IsUnderWay);
        }
    }

    /// <summary>If the game is closed while the square is loading, it continues there, in the state in which he left it.</summary>
    [Fact]
    public void Hero_who_knocked_twice_is_not_sent_away_if_the_game_was_closed_on_his_way_back()
    {
        using var game = new SteppedGame();
        var player = BeginOnTerrace(game);
        KnockTwice(player);
        SceneManager.LoadScene(SceneEntryPoint.W00_L00_E02, SceneManager.LoadMode.DirectTransition, doSave: true);
        player.Until(static () => SceneManager.State == SceneManager.SceneState.TargetSceneLoad, "the square is loading");
        player = WholePlayTests.Tomorrow(game, "W00_L00");
        player.Wait(2.0);
        Assert.False(SceneManager.IsUnderWay);
    }

    /// <summary>After the restart, the first knock takes him away. The second one must not do so again when he comes back.</summary>
    [Fact]
    public void Hero_is_not_sent_away_twice_if_the_game_was_closed_after_his_second_knock()
    {
        using var game = new SteppedGame();
        var player = BeginOnTerrace(game);
        player.Walk(new Vector3(8.2f, 0f, 3.4f));
        player.Use();
        player.Wait(1.3);
        player.Use();
        player.Wait(0.9);
        player = WholePlayTests.Tomorrow(game);
        player.Until(static () => SceneManager.IsUnderWay, "he leaves by the mill's door");
        player.Arrive();
        player.Enter(SceneEntryPoint.W00_L00_E02);
        player.Wait(3.0);
        Assert.Equal((false, SceneIdentifier.W00_L00), (SceneManager.IsUnderWay, SceneManager.Scene));
    }

    [Fact]
    public void Hero_who_knocked_twice_at_a_door_is_later_held_on_the_lift_until_it_is_up()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        EnterTerrace(player);
        player.Wait(7.0);
        KnockTwice(player);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        player.Until(static () => PlayerManager.CanWalk, "he may walk", 10.0);
        Assert.InRange(Rehearsal.Hero.y, -0.1f, 0.1f);
    }

    [Fact]
    public void Hero_cannot_leave_the_square_before_the_final_scene()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        VariableManager.Set(Variable.PlagueDefeated, 1);
        // Simulates an earlier visit, before the curtain call, in which the hero left the square immediately.
        player.Enter(SceneEntryPoint.W00_L00_E01);
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        var waysOut = new HashSet<string>();
        player.AfterFrame = () =>
        {
            if (VariableManager.Get(Variable.PhoneDefeatState) == 1 && PlayerManager.Interact!.NearestInteractable is { } thing
                && (thing.GetInChildren<ChangeLevelPingable>() is not null || thing.GetInChildren<SceneLoaderPingable>() is not null))
                waysOut.Add(thing.Name);
        };
        PlayCall(player, static _ => { });
        Assert.Empty(waysOut);
    }

    [Fact]
    public void Final_scene_can_be_started_again_after_an_interruption()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        PlayToLastPicture(player, static _ => { });
        Cross(player, isWayUp: false);
        Bow(player);
        player.Wait(12.0);
        player.Enter(SceneEntryPoint.W00_L00_E02);
        player.Until(static () => PlayerManager.CanWalk, "he can walk");
        // The hero left the square during a scripted scene. Now that he is back, the rest of the scene must not be played.
        player.Wait(12.0);
        Assert.True(IsThere("Queen"));
        Assert.False(IsThere("Morning light") || IsThere("Dragon on the quay"));

        Cross(player, isWayUp: false);
        Bow(player);
        player.Until(static () => IsThere("Morning light"), "somebody very young comes");
        player.Until(static () => Arena.All<AudioSource>().Exists(static source => source is { IsPlaying: true, Clip.Name: "DoorCreak" }),
            "a door creaks");
        player.Until(static () => VariableManager.Get(Variable.PhoneDefeatState) == 3, "the call is over", atMost: 40.0);
        player.Enter(SceneEntryPoint.W00_L00_E02);
        player.Until(static () => PlayerManager.CanWalk, "he can walk");
        player.Wait(1.0);
        Assert.True(IsThere("Dragon on the quay"));
        Assert.False(IsThere("Queen") || IsThere("Dark glass 3"));
    }

    [Fact]
    public void Townspeople_are_awake_if_the_hero_returns_to_the_square_before_the_final_scene()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        PlayToLastPicture(player, static _ => { });
        player.Wait(4.0);
        player.Enter(SceneEntryPoint.W00_L00_E02);
        player.Until(static () => PlayerManager.CanWalk, "he is back");
        player.Wait(7.0);
        Assert.True(IsThere("Washing line") && IsThere("Queen") && IsThere("Musician"));
        Assert.False(IsThere("Dark glass 3"));
        Cross(player, isWayUp: false);
        Bow(player);
    }

    [Fact]
    public void Curtain_opens_again_when_a_checkpoint_is_loaded_during_the_bow()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        PlayToBow(player, static _ => { });
        player.Wait(8.0);
        SceneManager.SetBack(Way.LoadCheckpoint);
        player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.CanWalk, "he can walk");
        Assert.True(IngameUIManager.UIEnabled);
        Assert.InRange(SceneObject.FindFirst<Opening>()!.left.LocalScale.x, 0f, 0.2f);
    }

    /// <summary>Pictures stay found when a level is restarted, but the ending only begins when the hero takes the last one.</summary>
    [Fact]
    public void Last_picture_can_be_taken_again_after_a_restart_of_the_square()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        CollectibleManager.AddCollectible(CollectibleType.Babby);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        player.Until(static () => PlayerManager.CanWalk, "the star has brought him up");
        PlayerManager.Position = new Vector3(7f, 0.81f, 2.6f);
        player.Wait(5.0);
        Assert.Equal("Picture Babby", PlayerManager.Interact!.NearestInteractable!.Name);
    }

    [Fact]
    public void Picture_in_the_square_can_be_enlarged_and_closed()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        CollectibleManager.AddCollectible(CollectibleType.Kettle);
        EnterTerrace(player);
        player.Walk(new Vector3(-5.4f, 0f, 2.4f));
        player.Use();
        player.Until(static () => IngameUIManager.CollectibleUI!.Large.IsVisible, "he looks at it", 3.0);
        player.Wait(0.5);
        player.Use();
        player.Wait(0.1);
        Assert.False(IngameUIManager.CollectibleUI!.Large.IsVisible);
    }

    [Fact]
    public void Neighbour_stops_speaking_when_the_hero_knocks_at_the_next_door()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        EnterTerrace(player);
        player.Wait(2.0);
        player.Go(4.5f, 3.3f);
        player.Use();
        player.Until(static () => Speaks("SPEAK_BOOKSELLER_01"), "the bookseller answers", 2.0);
        player.Go(2.8f, 3.3f);
        player.Use();
        player.Until(static () => Speaks("SPEAK_TAILOR_01"), "the tailor answers", 2.0);
        Assert.False(Speaks("SPEAK_BOOKSELLER_01"));

        static bool Speaks(string line) => Arena.All<AudioSource>().Exists(voice => voice.IsPlaying && voice.Clip?.Name == line);
    }

    /// <summary>
    /// The tailor and the bookseller each have one line before the curtain call and another one after it. During the call they are silent,
    /// because the town sleeps at first.
    /// </summary>
    [Theory]
    [InlineData(0, "SPEAK_TAILOR_01", "SPEAK_BOOKSELLER_01")]
    [InlineData(1, "", "")]
    [InlineData(3, "SPEAK_TAILOR_02", "SPEAK_BOOKSELLER_02")]
    public void Tailor_and_bookseller_say_something_new_as_the_story_progresses(byte call, string tailor, string bookseller)
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        VariableManager.Set(Variable.PhoneDefeatState, call);
        EnterTerrace(player);
        player.Wait(2.0);
        foreach (var (x, line) in ((float, string)[])[(4.5f, bookseller), (2.8f, tailor)])
        {
            player.Go(x, 3.3f);
            Assert.Equal(UseType.Knock, PlayerManager.Interact!.NearestInteractable!.Get<UseableRelay>()!.useType);
            player.Use();
            player.Wait(2.0);
            Assert.Equal(line.Length > 0 ? LocalizationManager.Get(line) : "", IngameUIManager.Subtitles![0] ?? "");
            player.Wait(4.0);
        }
    }

    [Fact]
    public void All_open_doors_of_the_square_can_be_reached_at_every_time_of_day()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        var crossings = new Crossings(player, SceneIdentifier.W00_L00);
        const string town = nameof(SceneEntryPoint.W00_L00_E03), hollow = nameof(SceneEntryPoint.W00_L00_E04);
        crossings.WalkAll(town, hollow, "Town hall's door", "Star");
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        crossings.WalkAll(hollow, "Star");
        VariableManager.Set(Variable.PlagueDefeated, 1);
        crossings.WalkAll();
        // Skips the part of the story before the hero has bowed, because all exits of the square are closed then.
        VariableManager.Set(Variable.PhoneDefeatState, 3);
        crossings.WalkAll();

        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>
    /// Plays the first evening: the curtain opens, the town hall stays closed, and the mill's door leads into the meadow.
    /// </summary>
    /// <param name="player">The simulated player, whose hero comes out of the attic.</param>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void PlayEvening(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "the curtain is open");
        look("evening");
        Cross(player);
        player.Go(-0.14f, 3.6f);
        player.Use();
        player.Wait(4.0);
        Assert.False(SceneManager.IsUnderWay);
        player.Go(8.2f, 3.4f);
        Knock(player, "the mill's door opens");
    }

    /// <summary>Plays the night after the meadow, when the town hall opens.</summary>
    /// <param name="player">The simulated player, whose hero returns through the mill.</param>
    /// <param name="look">Called at moments that are worth saving as an image. The argument is the name of the image.</param>
    internal static void PlayNight(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he is back from the meadow");
        player.Wait(4.0);
        look("night");
        Assert.True(IsThere("Washing line"));
        player.Go(-0.14f, 3.6f);
        Knock(player, "the town hall opens");
    }

    /// <summary>Plays the time after the town, when the star takes the hero down into the hollow.</summary>
    /// <param name="player">The simulated player, whose hero returns through the town hall.</param>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void PlaySmallHours(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he is back from the town");
        player.Wait(4.0);
        look("small hours");
        Assert.True(IsThere("Tea stall"));
        player.Go(-4.2f, 2.4f);
        player.Go(-4.2f, -1.6f);
        player.Go(0f, -4.3f);
        Knock(player, "the star sinks");
    }

    /// <summary>
    /// Plays the end: the lanterns lead to the last picture, all characters appear, the hero bows, and it becomes morning.
    /// </summary>
    /// <param name="player">The simulated player, whose hero the star brings up after the last stage.</param>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void PlayCall(Rehearsal player, Action<string> look)
    {
        PlayToBow(player, look);
        player.Wait(2.0);
        Assert.False(PlayerManager.CanWalk);
        player.Until(static () => PlayerManager.CanWalk, "it is morning", atMost: 60.0);
        look("morning");
        Assert.Equal(3, VariableManager.Get(Variable.PhoneDefeatState));
        Assert.True(IsThere("Dragon on the quay"));
    }

    private static Rehearsal Launch(SteppedGame game)
    {
        WholeGame.Launch("W00_L00");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        return player;
    }

    /// <summary>Starts the game on the terrace, near the mill's door.</summary>
    private static Rehearsal BeginOnTerrace(SteppedGame game)
    {
        FirstVisit.Begin(game, SceneEntryPoint.W00_L00_E02);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "he is on the terrace");
        return player;
    }

    /// <summary>Knocks twice at the mill's door, and leaves the square by it.</summary>
    private static void KnockTwice(Rehearsal player)
    {
        player.Walk(new Vector3(8.2f, 0f, 3.4f));
        player.Use();
        player.Wait(1.1);
        player.Use();
        player.Until(static () => SceneManager.IsUnderWay, "he leaves by the mill's door");
        player.Arrive();
    }

    /// <summary>Enters the square through the door of the first act, in front of which there is a terrace.</summary>
    private static void EnterTerrace(Rehearsal player)
    {
        player.Enter(SceneEntryPoint.W00_L00_E02);
        player.Until(static () => PlayerManager.CanWalk, "he is on the terrace");
    }

    private static void PlayToBow(Rehearsal player, Action<string> look)
    {
        PlayToLastPicture(player, look);
        Cross(player, isWayUp: false);
        look("everybody");
        Bow(player);
    }

    private static void Bow(Rehearsal player)
    {
        player.Go(0f, -4.9f);
        player.Wait(4.0);
        player.Use();
        player.Until(static () => !PlayerManager.CanWalk, "he bows");
    }

    private static void PlayToLastPicture(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.y > -0.1f,
            "the star has brought him up");
        look("grey");
        Assert.False(IsThere("Light 2") || IsThere("Musician"));
        Assert.True(IsThere("Inn shutters"));
        player.Go(-2.6f, -2.4f);
        player.Go(-4.2f, -1.6f);
        player.Until(static () => IsThere("Light 2"), "the next lantern goes on ahead of him");
        player.Go(-4.2f, 2.4f);
        player.Go(7f, 2.4f);
        player.Wait(2.5);
        player.Use();
        player.Until(static () => CollectibleManager.HasCollectible(CollectibleType.Babby), "he has the last picture");
    }

    private static bool IsThere(string name) => SceneObject.Find(name) is { ActiveInHierarchy: true };

    private static void Knock(Rehearsal player, string what)
    {
        player.Use();
        player.Until(static () => SceneManager.IsUnderWay, what);
    }

    private static void Cross(Rehearsal player, bool isWayUp = true)
    {
        player.Go(3.6f, isWayUp ? -1.6f : 2.4f);
        player.Go(3.6f, isWayUp ? 2.4f : -1.6f);
    }
}
