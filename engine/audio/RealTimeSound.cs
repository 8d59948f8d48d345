using System;
using System.Diagnostics;
using System.Threading;

namespace Engine;

/// <summary>A silent output for machines without a sound device. The audio clock continues in real time.</summary>
internal sealed class RealTimeSound : ISoundOutput
{
    private readonly float[] buffer = new float[SoundMixer.Block * 2];
    private SoundMixer? mixer;
    private Thread? thread;
    private long start;

    public void Dispose() => ((ISoundOutput)this).Close();

    void ISoundOutput.Open(SoundMixer newMixer)
    {
        mixer = newMixer;
        start = Stopwatch.GetTimestamp();
        thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        thread.Start();
    }

    long ISoundOutput.Advance(double seconds) => Math.Min(Passed, mixer!.MixedFrames);

    void ISoundOutput.Close()
    {
        mixer = null;
        thread?.Join();
        thread = null;
    }

    private long Passed => (long)(Stopwatch.GetElapsedTime(Volatile.Read(ref start)).TotalSeconds * Sound.Rate);

    private void Run()
    {
        while (Volatile.Read(ref mixer) is { } present)
        {
            // After a long frame or a system sleep, the clock is ahead of the mixer, so it is set back to the last mixed frame. Otherwise,
            // all musical beats in the skipped time would be reported at once.
            if (Passed - present.MixedFrames > (present.IsOutOfPatience ? 0 : Sound.Rate))
                Volatile.Write(ref start, Stopwatch.GetTimestamp()
                    - (long)((double)present.MixedFrames / Sound.Rate * Stopwatch.Frequency));
            while (present.MixedFrames < Passed + SdlSound.Lead && present.TryRender(buffer))
            {
            }

            Thread.Sleep(2);
        }
    }
}
