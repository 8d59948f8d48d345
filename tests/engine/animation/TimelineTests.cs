/*
 * Checks how a director plays the clips of a timeline when it is stepped, paused, looped, moved in
 * time, copied or rebound. Build parses a short text into a TestTrack with TestClips. For
 * playback, the track must first store its bound object in each clip, then each clip creates a
 * Call, which appends its text to a list shared with the test when it starts to play. Most checks
 * compare this list, which shows the clips that started and their order.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TimelineTests
{
    /// <summary>
    /// Each clip is given as "name start duration". The story is a list of steps: a number runs a frame with this duration in seconds, "=2"
    /// sets the time to 2, and a word calls the director's method with this name. The expected text lists the clips that started, with "|"
    /// after each frame.
    /// </summary>
    [Theory]
    [InlineData("a 0 1, b 1 1", DirectorWrap.Hold, "play 0.5 0.5 0.5 0.5 0.5", "a|b||||")]
    [InlineData("a 0.5 0.001, b 0.5 1, c 0.51 0.1", DirectorWrap.Hold, "play 1 1", "abc||")]
    [InlineData("a 0 4, b 1 1", DirectorWrap.Hold, "=1.5 0.1 play 0.1 0.1", "|ab||")]
    [InlineData("a 0 1, b 1 1, c 2 1", DirectorWrap.Hold, "play 0.5 =2.5 0.1 =0.5 0.1 0.5", "a|c|a|b|")]
    [InlineData("a 0 2", DirectorWrap.Hold, "play 0.5 pause 1 resume 0.5 pause 1 play 0.5", "a|||||")]
    [InlineData("a 0 2", DirectorWrap.Hold, "play 0.5 stop 1 resume 1 play 0.5", "a|||a|")]
    [InlineData("a 0 1, b 1 1", DirectorWrap.Loop, "play 0.5 1.0 1.0 4.0", "a|b|a|baba|")]
    [InlineData("a 0 1, b 1 1", DirectorWrap.None, "play 3 1 play 0.5", "ab||a|")]
    public void Timeline_clips_start_at_their_scheduled_times(string clips, DirectorWrap wrap, string story, string expected)
    {
        // In the looping row, the timeline is 2 s long. Its frames end at 0.5, 1.5, 2.5 and 6.5 s,
        // and the last one passes the starts at 3, 4, 5 and 6 s, which gives "baba".
        using var game = new SteppedGame();
        var calls = new List<string>();
        var director = Build(clips, calls);
        director.WrapMode = wrap;
        foreach (var word in story.Split(' '))
        {
            switch (word)
            {
                case "play": director.Play(); break;
                case "pause": director.Pause(); break;
                case "resume": director.Resume(); break;
                case "stop": director.Stop(); break;
                default:
                    // The story needs single spaces, because an empty word would fail at this
                    // index.
                    if (word[0] == '=')
                    {
                        // Moving the time records nothing by itself. Clips that cover the new time
                        // start once the director plays, as a and b do in the third row after
                        // "=1.5".
                        director.Time = double.Parse(word[1..], CultureInfo.InvariantCulture);
                        break;
                    }

                    game.StepFrames(1, double.Parse(word, CultureInfo.InvariantCulture));
                    calls.Add("|");
                    break;
            }
        }

        Assert.Equal(expected, string.Concat(calls));
    }

    [Fact]
    public void Timeline_clip_shorter_than_a_frame_is_not_skipped()
    {
        using var game = new SteppedGame();
        var calls = new List<string>();
        var director = Build("blink 1.01 0.001, rest 1.1 1", calls);
        director.Play();
        // A frame lasts 0.0333 s, so the whole blink, from 1.01 to 1.011 s, falls between the
        // frame ends at 1.0 and 1.0333 s. Looking at the time of each frame end alone would miss
        // it.
        game.Step(3, 1.0 / 30.0);
        Assert.Equal(["blink", "rest"], calls);
        // The last clip ends at 1.1 + 1 = 2.1 s. The director waits there for the rest of the 3 s
        // and still counts as playing.
        Assert.Equal(2.1, director.Time, 6);
        Assert.Equal(DirectorState.Playing, director.State);
    }

    [Fact]
    public void New_target_of_a_timeline_track_takes_effect_after_restarting_the_timeline()
    {
        using var game = new SteppedGame();
        var calls = new List<string>();
        var director = Build("hello 0 1", calls);
        director.WrapMode = DirectorWrap.Loop;
        var track = director.Asset!.tracks[0];
        SceneObject first = new("First"), second = new("Second");
        director.SetBinding(track, first);
        director.Play();
        game.StepFrames(1, 0.5);
        director.SetBinding(track, second);
        // These frames reach 1.5 s and pass the loop point at 1 s, so the clip starts again, still
        // with the first target. The binding is read when playback is set up, which takes the Stop
        // and Play below.
        game.StepFrames(2, 0.5);
        director.Stop();
        director.Play();
        game.StepFrames(1, 0.5);
        Assert.Equal(["hello First", "hello First", "hello Second"], calls);
    }

    [Fact]
    public void Copied_timeline_controls_its_own_child_instead_of_the_original_one()
    {
        using var game = new SteppedGame();
        var director = Build("hello 0 1", []);
        var track = director.Asset!.tracks[0];
        var part = new SceneObject("Part");
        part.Transform.SetParent(director.Transform);
        director.SetBinding(track, part);
        var copy = director.Copy();
        // Both directors are asked with the same track, but each has its own binding, and the one
        // of the copy must point to the copied child.
        Assert.Same(copy.Transform.GetChild(0).Object, copy.GetBinding(track));
        Assert.Same(part, director.GetBinding(track));
    }

    [Fact]
    public void Exception_in_a_timeline_clip_does_not_stop_other_clips()
    {
        using var game = new SteppedGame();
        var calls = new List<string>();
        Build("throw 0 1, after 0 1", calls).Play();
        game.StepFrames(1, 0.5);
        Assert.Equal(["throw", "after"], calls);
        Assert.Single(game.Log);
    }

    [Theory]
    [InlineData("stop", 0.0, "stop")]
    [InlineData("off", 1.0, "off")]
    [InlineData("again", 1.1, "again b")]
    [InlineData("destroy", 1.0, "destroy")]
    [InlineData("seek", 5.1, "seek c")]
    public void Timeline_can_be_stopped_by_one_of_its_own_clips(string deed, double time, string expected)
    {
        using var game = new SteppedGame();
        var calls = new List<string>();
        var director = Build($"{deed} 1 0.1, b 1.05 0.1, c 5 1", calls);
        director.Play();
        // The deed happens at 1 s within this frame, and the remaining 0.5 s are dropped. The next
        // frame therefore runs from 1 to 1.1 s after "again" and from 5 to 5.1 s after "seek",
        // while it no longer moves a stopped or inactive director.
        game.StepFrames(1, 1.5);
        game.StepFrames(1, 0.1);
        Assert.Equal(expected, string.Join(' ', calls));
        Assert.Equal(time, director.Time, 6);
    }

    [Fact]
    public void Timeline_that_plays_on_activation_does_not_restart_when_reactivated()
    {
        using var game = new SteppedGame();
        var calls = new List<string>();
        var director = Build("a 0 1", calls);
        // The copy takes over the inactive state, so the flag can be set before its first
        // activation.
        director.Object.SetActive(false);
        var copy = director.Copy();
        copy.PlaysOnFirstActivation = true;
        copy.Object.SetActive(true);
        game.StepFrames(1, 0.5);
        Assert.Equal(["a"], calls);
        copy.Stop();
        copy.Object.SetActive(false);
        copy.Object.SetActive(true);
        Assert.Equal(DirectorState.Paused, copy.State);
    }

    [Theory]
    [InlineData(double.NaN, 0.5)]
    [InlineData(1e15, 0.5)]
    public void Timeline_with_an_invalid_time_from_a_damaged_save_still_plays(double time, double expected)
    {
        using var game = new SteppedGame();
        var calls = new List<string>();
        var director = Build("a 0 1, b 1 1", calls);
        director.WrapMode = DirectorWrap.Loop;
        // The loop is 2 s long and 1e15 is a multiple of it, so playback must start at 0, just as
        // with NaN.
        director.Time = time;
        director.Play();
        game.StepFrames(1, 0.5);
        Assert.Equal(expected, director.Time, 6);
        Assert.Equal(["a"], calls);
    }

    [Theory]
    [InlineData(DirectorClock.Game, 1f, 0.5)]
    [InlineData(DirectorClock.Game, 0f, 0.0)]
    [InlineData(DirectorClock.Unscaled, 0f, 0.5)]
    [InlineData(DirectorClock.Audio, 0f, 0.5)]
    [InlineData(DirectorClock.Manual, 1f, 0.0)]
    public void Timeline_can_follow_game_time_or_real_time(DirectorClock clock, float scale, double expected)
    {
        using var game = new SteppedGame();
        var director = Build("a 0 9", []);
        director.UpdateMode = clock;
        director.Play();
        Time.Scale = scale;
        game.StepFrames(1, 0.5);
        Assert.Equal(expected, director.Time, 3);
        director.Object.SetActive(false);
        game.StepFrames(1, 0.5);
        Assert.Equal(expected, director.Time, 3);
    }

    private static Director Build(string clips, List<string> calls)
    {
        var track = new TestTrack();
        foreach (var clip in clips.Split(", "))
        {
            var words = clip.Split(' ');
            track.clips.Add(new TestClip(calls)
            {
                Name = words[0],
                start = double.Parse(words[1], CultureInfo.InvariantCulture),
                duration = double.Parse(words[2], CultureInfo.InvariantCulture),
            });
        }

        var director = new SceneObject("Director").Add<Director>();
        director.Asset = new Timeline { tracks = { track } };
        return director;
    }

    private sealed class TestTrack : TimelineTrack
    {
        /// <summary>
        /// Returns null because the track has nothing to mix. The method is used for its side
        /// effect: it hands the current binding to the clips, which must happen before
        /// CreatePlayable reads Bound.
        /// </summary>
        protected internal override TimelineBehaviour? CreateTrackMixer(TimelineGraph graph, SceneObject owner, int inputCount)
        {
            foreach (var clip in clips) ((TestClip)clip).Bound = owner.Get<Director>()!.GetBinding(this);
            return null;
        }
    }

    private sealed class TestClip(List<string> calls) : TimelineClip
    {
        public EngineObject? Bound { get; set; }

        protected internal override TimelineBehaviour CreatePlayable(TimelineGraph graph, SceneObject owner) =>
            new Call(graph.Director, Bound is null ? Name : $"{Name} {Bound.Name}", calls);
    }

    private sealed class Call(Director director, string line, List<string> calls) : TimelineBehaviour
    {
        protected internal override void OnPlay()
        {
            // Recorded first, so that the text is kept even if the deed throws. The deeds compare
            // the whole line, so they work for clips without a bound object, whose name would be
            // appended.
            calls.Add(line);
            if (line == "stop") director.Stop();
            if (line == "seek") director.Time = 5.0;
            if (line == "destroy") director.Object.Destroy();
            // With "again", both calls run, so the object goes off and on within one callback.
            if (line is "off" or "again") director.Object.SetActive(false);
            if (line == "again") director.Object.SetActive(true);
            if (line == "throw") throw new InvalidOperationException("This is a test exception.");
        }
    }
}
