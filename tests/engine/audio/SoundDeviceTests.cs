/*
 * Runs the game loop in real time with the SDL sound output, once with SDL's dummy driver and once
 * with a driver name that doesn't exist. In both cases Sound.Clock has to advance, must not run
 * backwards, and must not catch up after a long frame. LoudHost supplies the real time and the
 * SdlSound for this, and the loop is given a SteppedHost again at the end.
 */
using System;
using System.Diagnostics;
using System.Threading;
using SDL;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class SoundDeviceTests
{
    [Theory]
    [InlineData("dummy", false)]
    [InlineData("there is no such driver", true)]
    public void Audio_clock_runs_even_without_a_sound_device(string driver, bool isReported)
    {
        // Has to be set before the host creates its SdlSound, because SDL reads the hint when it
        // starts its audio.
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, driver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        using var host = new LoudHost();
        var warnings = 0;
        void Count(LogEntry entry) => warnings += entry.Level == LogLevel.Warning ? 1 : 0;
        EngineLog.Written += Count;
        try
        {
            GameLoop.Begin(host);
            GameLoop.Advance(0.01);
            var source = Tone.Source(Tone.Steps(480_000));
            var watch = Stopwatch.StartNew();
            var last = Sound.Clock;
            // Sound starts after a delay that depends on the machine, so the test polls for up to
            // five seconds.
            while (source.SamplePosition == 0 && watch.Elapsed < TimeSpan.FromSeconds(5.0))
            {
                GameLoop.Advance(0.001);
                Assert.True(Sound.Clock >= last);
                last = Sound.Clock;
            }

            Assert.True(source.SamplePosition > 0);
            Assert.Equal(isReported ? 1 : 0, warnings);

            // A frame that takes too long must pause the music, so that the music and the game continue together.
            last = Sound.Clock;
            Thread.Sleep(1200);
            GameLoop.Advance(0.2);
            // The thread slept for 1.2 seconds, but the clock may advance by 0.5 at most.
            Assert.InRange(Sound.Clock - last, 0.1, 0.5);
            last = Sound.Clock;
            for (watch.Restart(); Sound.Clock < last + 0.2 && watch.Elapsed < TimeSpan.FromSeconds(5.0); Thread.Sleep(1))
                GameLoop.Advance(0.001);
            // The upper bound shows that the time lost in the long frame isn't made up later.
            Assert.InRange(Sound.Clock - last, 0.2, 0.4);
        }
        finally
        {
            EngineLog.Written -= Count;
            // The loop outlives this test, so it must let go of the host before that is disposed.
            GameLoop.Begin(new SteppedHost());
        }
    }

    private sealed class LoudHost : Host
    {
        private readonly long start = Stopwatch.GetTimestamp();
        private readonly SdlSound sound = new();
        public override double Seconds => Stopwatch.GetElapsedTime(start).TotalSeconds;
        public override string DataFolder => "";
        public override IInputSource Input { get; } = new FakeInput();
        public override ISoundOutput Sound => sound;

        public override void Dispose()
        {
            sound.Dispose();
            base.Dispose();
        }
    }
}
