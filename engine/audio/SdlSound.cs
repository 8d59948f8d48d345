using System;
using System.Diagnostics;
using System.Threading;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Plays sound on the system's default device, or continues silently if there is none. A separate thread mixes ahead, because garbage
/// collections would be audible if the device's callback did the mixing.
/// </summary>
public sealed unsafe class SdlSound : ISoundOutput
{
    /// <summary>Number of audio frames that are mixed ahead, about 43 ms.</summary>
    internal const int Lead = 2048;

    private const int BytesPerFrame = 8;
    private readonly float[] buffer = new float[SoundMixer.Block * 2];
    private RealTimeSound? substitute;
    private SoundMixer? mixer;
    private SDL_AudioStream* stream;
    private Thread? thread;
    private int deviceFrames;
    private long lastRead;
    private double heard;

    public void Dispose() => ((ISoundOutput)this).Close();

    void ISoundOutput.Open(SoundMixer newMixer)
    {
        mixer = newMixer;
        if (!OpenDevice())
        {
            EngineLog.Warning($"No sound device is available ({SDL_GetError()}). The game continues without sound.");
            substitute = new RealTimeSound();
            ((ISoundOutput)substitute).Open(newMixer);
            return;
        }

        deviceFrames = ReadDeviceFrames();
        heard = 0.0;
        lastRead = Stopwatch.GetTimestamp();
        thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        thread.Start();
    }

    long ISoundOutput.Advance(double seconds)
    {
        if (substitute is ISoundOutput silent) return silent.Advance(seconds);
        var now = Stopwatch.GetTimestamp();
        var passed = Stopwatch.GetElapsedTime(lastRead, now).TotalSeconds * Sound.Rate;
        lastRead = now;

        // The device reads the sound in large blocks. The clock therefore follows real time and is only gradually corrected by the device's
        // position.
        var mixed = mixer!.MixedFrames;
        var taken = mixed - SDL_GetAudioStreamQueued(stream) / BytesPerFrame - deviceFrames;
        var error = taken - (heard + passed);
        var correction = Math.Abs(error) > Sound.Rate / 5 ? error : Math.Clamp(error * 0.05, -passed * 0.1, passed * 0.1);
        heard = Math.Max(heard, Math.Min(heard + passed + correction, mixed));
        return (long)heard;
    }

    void ISoundOutput.Close()
    {
        substitute?.Dispose();
        substitute = null;
        mixer = null;
        if (thread is null) return;
        thread.Join();
        thread = null;
        SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private bool OpenDevice()
    {
        AlsaComplaints.Silence();
        if (PulseServer.MayLackOutput()) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,alsa");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Sound.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream == null || !SDL_ResumeAudioStreamDevice(stream))
        {
            SDL_DestroyAudioStream(stream);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return false;
        }

        return true;
    }

    /// <summary>Returns the device's block size, converted to the mixer's sample rate.</summary>
    private int ReadDeviceFrames()
    {
        SDL_AudioSpec device;
        int frames;
        return SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &device, &frames)
            ? (int)((long)frames * Sound.Rate / device.freq) : 1024;
    }

    private void Run()
    {
        // .NET's thread priorities have no effect on Linux, where a busy machine would otherwise cause gaps.
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
        while (Volatile.Read(ref mixer) is { } present)
        {
            // The buffer must hold a full block of the output device in addition to the sound that is mixed ahead. The block size is read
            // again each time, because the player can switch to another device.
            deviceFrames = ReadDeviceFrames();
            var wanted = Math.Max(Lead, deviceFrames + Lead / 2) * BytesPerFrame;
            while (SDL_GetAudioStreamQueued(stream) < wanted && present.TryRender(buffer))
            {
                fixed (float* samples = buffer) SDL_PutAudioStreamData(stream, (nint)samples, buffer.Length * sizeof(float));
            }

            Thread.Sleep(2);
        }
    }
}
