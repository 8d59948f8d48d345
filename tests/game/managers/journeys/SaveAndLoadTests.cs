/*
 * Plays sessions through a Journey and checks which progress survives. The usual path is
 * BeginGame, a change such as taking the treasure, a save or Quit, then "Continue" or a return to
 * the checkpoint with SetBack, and StepUntil until the level is at rest. Tests damage, delay or
 * block journey.Disk and compare its files or the reloaded objects. Builder functions passed to
 * Journey run again when a level is built anew, so the variables they capture decide what the
 * second visit contains. Moody is the saved component whose value and failures the tests control.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

/// <summary>
/// Tests what happens to the player's progress when a save is damaged, the disk fails or a component throws an exception.
/// </summary>
public sealed class SaveAndLoadTests
{
    [Theory]
    [InlineData(SaveTrouble.Damaged)]
    [InlineData(SaveTrouble.TooNew)]
    public void Unreadable_save_is_kept_as_a_separate_file(SaveTrouble trouble)
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Quit();
        var (header, whole) = journey.Disk.Files["autosave"];
        var damaged = whole;
        // TooNew leaves the data whole and raises only the header's version. Damaged overwrites
        // the byte at index 20 and cuts the last five, so 100 bytes become 95.
        if (trouble == SaveTrouble.TooNew) header.Version++;
        else damaged = [.. whole[..20], 0xFF, .. whole[21..^5]];
        journey.Disk.Files["autosave"] = (header, damaged);
        journey.Kill();
        journey.Step(5);
        // After the restart no level is queued, yet the save still counts as present and its bytes
        // are unchanged: detecting the trouble must not touch the file.
        Assert.Null(SceneManager.QueuedEntryPoint);
        Assert.Equal((trouble, true), (SaveManager.Instance.Trouble, NewGameMenuComponent.HasSaveGame));
        Assert.Equal(damaged, journey.Disk.Files["autosave"].Data);

        journey.BeginGame();
        journey.Step(5);
        // Single fails if the new game kept no copy, and also if it left more than one.
        Assert.Equal(damaged, journey.Disk.Files.Single(static file => file.Key != "autosave").Value.Data);
        journey.Kill();
        journey.Step(5);
        // A queued first level shows that the new autosave is readable again.
        Assert.Equal(SceneIdentifier.W01_L01, SceneManager.GetScene(SceneManager.QueuedEntryPoint!.Value));
    }

    [Fact]
    public void New_game_does_not_overwrite_an_unreadable_save()
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Quit();
        var (header, whole) = journey.Disk.Files["autosave"];
        var damaged = whole[..^5];
        journey.Disk.Files["autosave"] = (header, damaged);
        journey.Kill();
        journey.Step(5);
        // The delay keeps the disk write unfinished when BeginGame returns, so ClearMemory below
        // falls in the middle of it.
        journey.Disk.Delay = 300;
        journey.BeginGame();
        Assert.Equal(SaveManagerDiskState.Write, SaveManager.DiskState);
        SaveManager.Instance.ClearMemory();
        journey.Step(1000);
        // Both files, the autosave and its copy, must still hold the damaged bytes, and the
        // manager must be ready again instead of staying in Write.
        Assert.All(journey.Disk.Files.Values, file => Assert.Equal(damaged, file.Data));
        Assert.Equal((2, SaveManagerDiskState.Ready), (journey.Disk.Files.Count, SaveManager.DiskState));
    }

    [Fact]
    public void Failed_disk_write_is_repeated_until_it_succeeds()
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Step(40);
        var states = new List<WriteState>();
        // Subscribing only after 40 steps keeps the states of the game's first save out of the
        // list.
        SaveManager.OnDiskWrite += states.Add;
        journey.Disk.FailsToWrite = true;
        Journey.Treasure!.Take();
        // The flush runs in the callback, once the save in memory is done, so the disk write does
        // not wait for its usual moment.
        SaveManager.Instance.Save(force: true, static () => SaveManager.Instance.ForceFlushToDisk());
        journey.Step(10);
        Assert.Equal([WriteState.IsWriting, WriteState.WriteStopped], states);
        journey.Disk.FailsToWrite = false;
        // No new save is requested here, so the second pair of states can come only from the
        // manager's own retry.
        journey.Step(700);
        Assert.Equal([WriteState.IsWriting, WriteState.WriteComplete], states.Skip(2));
        journey.Kill();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        Assert.True(Journey.Treasure!.IsTaken);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_the_game_on_a_locked_disk_saves_progress_or_shows_an_error(bool isFreed)
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Step(60);
        var before = journey.Disk.Files["autosave"].Data;
        Journey.Treasure!.Take();
        journey.Disk.FailsToWrite = true;
        // If isFreed is true, the first WriteStopped unlocks the disk, so a further attempt can
        // succeed. If it is false, the right side is always true and the disk stays locked.
        SaveManager.OnDiskWrite += state => journey.Disk.FailsToWrite &= !isFreed || state != WriteState.WriteStopped;
        Application.Quit();
        journey.Game.StepFrames(1);
        // One frame must be enough to finish. Either the file has changed and no message is shown,
        // or the file is as before and LastWord holds one.
        Assert.Equal(isFreed, !before.SequenceEqual(journey.Disk.Files["autosave"].Data));
        Assert.Equal(isFreed, Application.LastWord is null);
    }

    [Fact]
    public void Closing_the_game_during_a_fight_does_not_overwrite_the_last_checkpoint()
    {
        using var journey = new Journey();
        journey.BeginGame();
        Journey.Treasure!.Take();
        // The treasure is taken before the fight starts, and only the fight keeps Quit from saving
        // it; in the locked disk test the same change is saved on closing.
        CombatManager.Instance!.AddCombatant(PracticeGround.Dummy.Stand(default));
        journey.Quit();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        Assert.False(Journey.Treasure!.IsTaken);
    }

    [Fact]
    public void Crank_held_during_a_save_is_released_after_loading()
    {
        // The builder reads this each time it runs: the crank is active on the first visit and
        // inactive when the level is built again after "Continue".
        var wakesLate = false;
        var ends = 0;
        UseableRelay? crank = null;
        using var journey = new Journey(level =>
        {
            crank = level.Place<UseableRelay>("Crank");
            crank.useType = UseType.TurnHandle;
            var bell = level.Place<Bell>("Bell");
            bell.WhenRung = () => ends++;
            crank.deactivations.Add(bell);
            crank.Object.SetActive(!wakesLate);
        });
        journey.BeginGame();
        crank!.SetBeingUsed(true, null);
        wakesLate = true;
        journey.Quit();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        // Discards rings from quitting and loading, so that only those after the crank's
        // activation count. The builder has assigned crank again, so it is now the reloaded one.
        ends = 0;
        crank.Object.SetActive(true);
        journey.Step(3);
        // A crank saved while in use must run its deactivations once, neither skipping nor
        // repeating them.
        Assert.Equal(1, ends);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Object_activated_after_the_last_save_is_reset_when_the_hero_dies(bool isAnotherDay)
    {
        Moody? moody = null;
        using var journey = new Journey(level =>
        {
            moody = level.Place<Moody>("Moody");
            moody.Object.SetActive(false);
            level.Place<Moody>("Neighbour");
        });
        journey.BeginGame();
        // With another day, the save has passed through the disk and the level is new; otherwise
        // the checkpoint comes from the running session.
        if (isAnotherDay)
        {
            journey.Quit();
            Journey.Use("Continue");
            journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        }

        moody!.Object.SetActive(true);
        journey.Step(3);
        // No save follows this change, so the checkpoint must bring back the initial 1, although
        // the object was inactive when the checkpoint was made.
        moody.Value = 2;
        SceneManager.SetBack(Way.LoadCheckpoint);
        journey.StepUntil(static () => Journey.IsAtRest);
        Assert.Equal(1, moody.Value);
    }

    [Fact]
    public void Exception_while_saving_does_not_delete_previously_saved_data()
    {
        using var journey = new Journey(static level => level.Place<Moody>("Moody"));
        journey.BeginGame();
        var moody = SceneObject.FindFirst<Moody>()!;
        (moody.Value, moody.Fails) = (2, true);
        // The treasure changes in the same save in which Moody throws, which shows whether one
        // failing object spoils the data of the others.
        Journey.Treasure!.Take();
        SaveManager.Instance.Save(force: true);
        journey.Step(3);
        SceneManager.SetBack(Way.LoadCheckpoint);
        journey.StepUntil(static () => Journey.IsAtRest);
        // The same Moody instance is checked, so the checkpoint was loaded into it: its failed 2
        // is dropped for the earlier 1, while the treasure's new state is kept.
        Assert.Equal((1, true), (moody.Value, Journey.Treasure.IsTaken));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Object_saved_while_shaking_returns_to_its_original_position(bool isSaved)
    {
        var place = new Vector3(3f, 1f, 2f);
        using var journey = new Journey(level =>
        {
            var thing = level.Place<ControlledTransform>("Shaken", place);
            // With Ignore as its identifier the moved object has no saved position of its own, so
            // the shake must restore the place without that help.
            if (!isSaved) thing.Identifier = (short)Identifier.Ignore;
            var shake = level.AddTo<ObjectShakePingable>(thing);
            (shake.target, shake.power) = (thing, 0.5f);
        });
        journey.BeginGame();
        var shake = SceneObject.FindFirst<ObjectShakePingable>()!;
        // The duration far outlasts the test, so the shake cannot end by itself and only loading
        // can bring the object back.
        shake.SetDuration(60f);
        journey.Step(20);
        SaveManager.Instance.Save(force: true);
        journey.Step(3);
        // Makes sure the object really was away from its place; otherwise the last check would
        // prove nothing.
        Assert.NotEqual(place, shake.Transform.Position);
        SceneManager.SetBack(Way.LoadCheckpoint);
        journey.StepUntil(static () => Journey.IsAtRest);
        journey.Step(3);
        Assert.Equal(place, shake.Transform.Position);
    }

    [Theory]
    [InlineData("gone", "Door")]
    [InlineData("gone", "Main menu")]
    [InlineData("asleep", "Door")]
    [InlineData("asleep", "Main menu")]
    public void Saved_data_of_a_missing_object_is_not_loaded_into_another_one(string fate, string way)
    {
        string? now = null;
        using var journey = new Journey(level =>
        {
            // On the first visit now is null and Moody is active. Later, in W01_L01 only, "gone"
            // leaves it out and "asleep" places it inactive; other levels still get an active one.
            var isHere = now is null || SceneManager.Scene != SceneIdentifier.W01_L01;
            if (isHere || now == "asleep") level.Place<Moody>("Moody").Object.SetActive(isHere);
        });
        journey.BeginGame();
        SceneObject.FindFirst<Moody>()!.Value = 2;
        now = fate;
        journey.Quit();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        SceneManager.SetBack(Way.LoadCheckpoint);
        journey.StepUntil(static () => Journey.IsAtRest);

        // From here on every built level has an active Moody again, which could wrongly pick up
        // the leftover value 2.
        now = null;
        Journey.Use(way);
        journey.StepUntil(static () => Scenes.Active.Name != "W01_L01" && Journey.IsAtRest);
        // The door leads straight into another level, but the main menu needs a new game before
        // there is a Moody to check.
        if (SceneManager.IsMenu) journey.BeginGame();
        Assert.Equal(1, SceneObject.FindFirst<Moody>()!.Value);
        // A missing object is reported once, even though SetBack loads the same save a second
        // time. An inactive one still exists and is not reported.
        Assert.Equal(fate == "gone" ? 1 : 0,
            journey.Game.Log.Count(static entry => entry.Message.Contains("objects that no longer exist")));
    }

    [Fact]
    public void Inactive_sound_source_is_not_reported_as_missing_after_loading()
    {
        var isActive = true;
        using var journey = new Journey(_ =>
        {
            Resources.Provide("Dialogue/Srt/Mother", new TextAsset("1\n0:0:0,0 --> 0:0:4,0\nMOTHER"));
            // The clip lasts five seconds and its subtitle four, so after 30 steps both are still
            // running when the game is saved.
            var voice = Audio.Sounds.Source<SubtitledAudioSource>(0f, Audio.Sounds.Clip(0f, 5 * Sound.Rate, "Mother"));
            // The fixed identifier lets the saved data find the same source after the level is
            // rebuilt.
            voice.Identifier = 50;
            voice.Object.SetActive(isActive);
        });
        journey.BeginGame();
        SceneObject.FindFirst<SubtitledAudioSource>()!.Play();
        journey.Step(30);
        isActive = false;
        journey.Quit();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        Assert.DoesNotContain(journey.Game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Crash_one_second_after_saving_loses_no_progress()
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Step(60);
        Journey.Treasure!.Take();
        SaveManager.Instance.Save(force: true);
        // These 60 steps are the second in the test's name. Unlike in the disk failure test
        // nothing forces a flush, so the write must reach the disk in this time by itself.
        journey.Step(60);
        journey.Kill();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        Assert.True(Journey.Treasure!.IsTaken);
    }

    [Fact]
    public void Level_too_large_to_save_does_not_damage_the_previous_save()
    {
        using var journey = new Journey(static level => level.Place<Moody>("Moody"));
        journey.BeginGame();
        // Moody also writes its four-byte Value, so its data alone exceeds the limit.
        SceneObject.FindFirst<Moody>()!.Bytes = SaveChunk.MostBytes;
        Journey.Treasure!.Take();
        // States and the callback's mark go into one list, so that their order can be compared
        // too.
        var told = new List<object>();
        SaveManager.OnMemoryWrite += state => told.Add(state);
        SaveManager.Instance.Save(force: true, () => told.Add(1));
        journey.Step(3);
        // The callback runs even though the save was refused, so code waiting for it does not
        // hang. Unlike an exception in one object, excess size drops the whole save, including the
        // treasure.
        Assert.Equal([WriteState.IsWriting, WriteState.WriteStopped, 1], told);
        SceneManager.SetBack(Way.LoadCheckpoint);
        journey.StepUntil(static () => Journey.IsAtRest);
        // After the save has been loaded, the treasure is in the level again, not in the inventory.
        Assert.Equal((false, false), (Journey.Treasure.IsTaken, Journey.Treasure.IsInBag));
    }

    [Fact]
    public void Simultaneous_save_requests_are_merged()
    {
        using var journey = new Journey();
        journey.BeginGame();
        var told = new List<object>();
        SaveManager.OnMemoryWrite += state => told.Add(state);
        SaveManager.Instance.Save(force: false, () => told.Add(1));
        journey.Step(2);
        SaveManager.Instance.Save(force: false, () => told.Add(2));
        SaveManager.Instance.Save(force: true, () => told.Add(3));
        journey.Step(2);
        // The first request alone is turned down without writing, but is still answered. The next
        // two arrive in the same step, and the forced one makes both share a single write: 2 is
        // called before it completes, 3 after.
        Assert.Equal([WriteState.WriteStopped, 1, WriteState.IsWriting, 2, WriteState.WriteComplete, 3], told);
    }

    [Fact]
    public void Game_returns_to_the_main_menu_if_a_level_cannot_be_opened()
    {
        using var journey = new Journey();
        journey.BeginGame();
        SceneManager.LoadScene(SceneEntryPoint.W02_L01_E01, SceneManager.LoadMode.DirectTransition, doSave: true);
        // This wait is the check itself: the test ends once the menu is at rest.
        journey.StepUntil(static () => SceneManager.IsMenu && Journey.IsAtRest);
    }

    [Fact]
    public void Hero_saved_during_a_jump_stands_on_the_ground_after_loading()
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Step();
        PlayerManager.AddState(PlayerState.Jumping);
        PlayerManager.Position += Vector3.Up * 3f;
        journey.Quit();
        Journey.Use("Continue");
        journey.StepUntil(static () => Journey.Treasure is not null && Journey.IsAtRest);
        // The hero was saved three units up, and the ground is at height 0.
        Assert.Equal(0f, PlayerManager.Position.y);
    }

    [Fact]
    public void Waiting_hero_can_move_again_after_returning_to_a_level()
    {
        using var journey = new Journey();
        journey.BeginGame();
        journey.Step();
        PlayerManager.AddState(PlayerState.Waiting);
        Travel(SceneEntryPoint.W01_L02_E01);
        Travel(SceneEntryPoint.W01_L01_E01);
        Assert.False(PlayerManager.InState(PlayerState.Waiting));

        void Travel(SceneEntryPoint goal)
        {
            SceneManager.LoadScene(goal, SceneManager.LoadMode.DirectTransition, doSave: true);
            // The entry point must be compared too, because the other two conditions may still
            // hold for the level being left.
            journey.StepUntil(() => Journey.Treasure is not null && Journey.IsAtRest && SceneManager.EntryPoint == goal);
        }
    }

    [Fact]
    public void Signals_have_no_effect_while_a_checkpoint_is_loading()
    {
        using var journey = new Journey();
        journey.BeginGame();
        var pause = new SceneObject("Pause").Add<PauseGamePingable>();
        var hold = new SceneObject("Hold").Add<PlayerStatePingable>();
        journey.Step();
        Journey.Use("Load checkpoint");
        // Stops in the middle of loading, which pauses the time. Both signals below ask for the
        // opposite of the present state, so any effect would show.
        journey.StepUntil(static () => TimeManager.IsPaused);
        pause.AppearPinged(null, new PingParameter(false));
        hold.AppearPinged(null, new PingParameter(true));
        Assert.True(TimeManager.IsPaused);
        Assert.False(PlayerManager.InState(PlayerState.Waiting));
        journey.StepUntil(static () => Journey.IsAtRest);
        Assert.False(TimeManager.IsPaused);
    }

    /// <summary>Component that saves a number, and fails on request.</summary>
    private sealed class Moody : StateBehaviour
    {
        public int Value { get; set; } = 1;
        public bool Fails { get; set; }
        public int Bytes { get; set; }

        public override void SetState(IReader reader) => Value = reader.ReadInt32();

        /// <summary>
        /// Value is written before the exception, so a failed save leaves a partial record behind
        /// that must not replace the earlier one.
        /// </summary>
        public override void GetState(IWriter writer)
        {
            writer.Write(Value);
            if (Fails) throw new IOException("This is a test exception.");
            if (Bytes > 0) writer.Write(new byte[Bytes]);
        }

        public override System.Text.StringBuilder? ErrorCheck(System.Text.StringBuilder? builder) => builder;
    }
}
