/*
 * Plays silent looping clips whose subtitle data holds an event every 0.72 seconds, and checks
 * that listeners of the DialogueManager hear each beat once. Tune registers the events under a
 * clip's name, and Source then builds an audio source with clips of the same names. Play is the
 * long randomised run, which checks both the beats heard and the times predicted for them. The
 * other tests cover pausing, a small step backwards and listeners that throw or are destroyed.
 */
using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Dialogue;

public sealed class MusicBeatTests
{
    private const double Beat = 0.72;
    private const int Beats = 12;

    [Fact]
    public void Every_beat_of_the_music_is_reported_exactly_once() => Play(minutes: 2);

    [LongFact]
    public void No_beat_is_missed_in_an_hour_of_music() => Play(minutes: 60);

    [Fact]
    public void No_music_beat_is_reported_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        Tune("Song");
        var source = game.Build(static () => Source("Song"));
        var told = 0;
        DialogueManager.Instance.AddSubscriber(() => told++, DialogueEvent.SpiderlingEvent);
        source.Play();
        game.Step(1.0);
        // The beats at 0 and 0.72 seconds have passed.
        Assert.Equal(2, told);

        // The source ignores the pause and plays on. Beats that pass meanwhile must not be
        // reported after the game resumes.
        source.IgnoreListenerPause = true;
        TimeManager.Instance.PauseGame();
        game.Step(2.0);
        TimeManager.Instance.UnPauseGame();
        game.Step(0.1);
        Assert.Equal(2, told);

        // Synchronisation with other sources moves a source back slightly. This must not report a beat twice.
        source.CachedAudioSource.SamplePosition -= Sound.Rate / 10;
        game.Step(0.1);
        Assert.Equal(2, told);
        game.Step(Beat);
        Assert.Equal(3, told);
    }

    [Fact]
    public void Exception_in_a_beat_listener_does_not_affect_others()
    {
        using var game = new SteppedGame();
        Tune("Song");
        var source = game.Build(static () => Source("Song"));
        var told = 0;
        var dancer = new SceneObject("Dancer").Add<Dancer>();
        DialogueManager.Instance.AddSubscriber(dancer.Dance, DialogueEvent.SpiderlingEvent);
        DialogueManager.Instance.AddSubscriber(static () => throw new InvalidOperationException(), DialogueEvent.SpiderlingEvent);
        // Subscribed after the throwing listener, so its count shows that the exception does not
        // end the round of calls.
        DialogueManager.Instance.AddSubscriber(Count, DialogueEvent.SpiderlingEvent);
        source.Play();
        game.StepFrames(6);
        dancer.Destroy();
        game.Step(Beat);
        // The dancer heard the first beat and was destroyed before the second, while Count heard
        // both.
        Assert.Equal((1, 2), (dancer.Steps, told));
        // One error per beat comes from the throwing listener. The destroyed dancer adds none.
        Assert.Equal(2, game.Log.Count(static entry => entry.Level == LogLevel.Error));
        // This conversion of Count makes a new delegate, which still equals the subscribed one
        // because method and closure are the same. The second removal finds nothing and returns
        // false.
        Assert.True(DialogueManager.RemoveSubscriber(Count, DialogueEvent.SpiderlingEvent));
        Assert.False(DialogueManager.RemoveSubscriber(Count, DialogueEvent.SpiderlingEvent));

        void Count() => told++;
    }

    /// <summary>Plays music for the given number of minutes, with random pauses, long frames and clip changes.</summary>
    private static void Play(int minutes)
    {
        using var game = new SteppedGame();
        Tune("Walk");
        Tune("Fight");
        var source = game.Build(static () => Source("Walk", "Fight"));
        // The seed is the duration, so each length replays the same pauses and clip changes.
        var random = new Random(minutes);
        int next = 0, told = 0;
        // The event time predicted in the previous frame, or null when a beat, a pause or a clip
        // change has made it useless for comparison.
        double? foretold = null;
        var rungOut = 0.0;
        var frame = 0.0;
        DialogueManager.Instance.AddSubscriber(Hear, DialogueEvent.SpiderlingEvent);
        source.Play(0);
        for (var time = 0.0; time < minutes * 60; time += frame)
        {
            if (random.Next(2000) == 0)
            {
                TimeManager.Instance.PauseGame();
                game.Step(random.NextDouble());
                TimeManager.Instance.UnPauseGame();
                foretold = null;

                // When the game is paused, the mixer still plays the prepared samples, which may contain a beat.
                rungOut = Sound.Latency;
            }

            if (random.Next(4000) == 0)
            {
                source.Play(random.Next(2));
                next = 0;
                foretold = null;
            }

            // Even a long frame of 0.4 seconds is shorter than a beat, so no frame spans two
            // beats.
            frame = random.Next(100) == 0 ? 0.4 : 1.0 / 60.0;
            game.StepFrames(1, frame);
            var ahead = DialogueManager.Instance.GetNextEventTime(DialogueEvent.SpiderlingEvent, double.NegativeInfinity);
            Assert.NotNull(ahead);
            // Until the beat is heard, the prediction must stay the same from frame to frame,
            // within 5 milliseconds.
            if (foretold is { } before) Assert.Equal(before, ahead.Value, 0.005);
            foretold = ahead;
        }

        // Restarted clips shift the count a little, hence the 2 % margin: two minutes hold about
        // 167 beats, and 164 to 170 pass.
        Assert.InRange(told, minutes * 60 / Beat * 0.98, minutes * 60 / Beat * 1.02);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);

        void Hear()
        {
            // Lateness is taken modulo the clip length of 8.64 seconds, so early reports fail too.
            // If beat 1, due at 0.72, were reported at 0.71, the result would be 8.63, far above
            // the limit. A skipped beat shows up as 0.72 too late.
            var late = (source.CachedTime - next * Beat + Beats * Beat) % (Beats * Beat);
            Assert.InRange(late, 0.0, frame + rungOut + 0.001);
            rungOut = 0.0;
            next = (next + 1) % Beats;
            told++;
            foretold = null;
        }
    }

    /// <summary>
    /// Registers beat events for a silent clip. The last events lie beyond the end of the clip, and so belong to its next repetition.
    /// </summary>
    private static void Tune(string name)
    {
        // Entries 12 to 14 start at 8.64, 9.36 and 10.08 seconds. In the next repetition they
        // coincide with beats 0 to 2, which must still be reported just once.
        var entries = Enumerable.Range(0, Beats + 3)
            .Select(static beat => new Srt.Entry(beat, (float)(beat * Beat), null, [], [DialogueEvent.SpiderlingEvent]));
        Resources.Provide($"Dialogue/Srt/{name}", new TextAsset(string.Concat(entries.Select(static entry => entry.ToSRTEntry()))));
    }

    private static SubtitledAudioSource Source(params string[] tunes)
    {
        // The length is rounded to whole samples. The clip carries the tune's name, which links it
        // to the events registered by Tune.
        var clips = Array.ConvertAll(tunes, static tune => Audio.Sounds.Clip(0f, (int)Math.Round(Beats * Beat * Sound.Rate), tune));
        var source = Audio.Sounds.Source<SubtitledAudioSource>(0f, clips);
        (source.Loop, source.Volume) = (true, 0f);
        return source;
    }

    /// <summary>
    /// A listener that belongs to a component, so that it can be destroyed while still subscribed.
    /// </summary>
    private sealed class Dancer : Component
    {
        public int Steps { get; private set; }

        public void Dance() => Steps++;
    }
}
