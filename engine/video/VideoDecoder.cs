using System;
using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>Decodes a video on a separate thread, up to three frames ahead. The frame buffers are reused.</summary>
internal sealed class VideoDecoder : IDisposable
{
    private const int Ahead = 3;
    private readonly object gate = new();
    private readonly Queue<byte[]> ready = new(Ahead);
    private readonly Stack<byte[]> free = new(Ahead);
    private readonly Thread? thread;
    private double? asked;
    private bool hasEnded;
    private bool isClosed;
    private string? error;

    public VideoDecoder(Film film)
    {
        Film = film;
        Sounds = new VideoSound[film.Tracks.Length];
        for (var i = 0; i < Sounds.Length; i++) Sounds[i] = new VideoSound(i, film.Tracks[i].Channels, film.Tracks[i].SampleRate);
        for (var i = 0; i < Ahead; i++) free.Push(new byte[film.Width * film.Height * 4]);

        // On a simulated host, frames are decoded on the main thread when they are needed.
        if (!GameLoop.Host.WorksInBackground) return;
        thread = new Thread(Run) { IsBackground = true, Name = "Film" };
        thread.Start();
    }

    public Film Film { get; }
    public VideoSound[] Sounds { get; }

    /// <summary>Why decoding has failed, or null.</summary>
    public string? Error
    {
        get
        {
            lock (gate) return error;
        }
    }

    /// <summary>Whether the last frame has been shown.</summary>
    public bool IsAtEnd
    {
        get
        {
            lock (gate) return hasEnded && ready.Count == 0;
        }
    }

    /// <summary>Copies the next frame into the texture. Returns false if it isn't ready yet.</summary>
    public bool TryShow(Texture2D texture)
    {
        if (thread is null)
            while (ready.Count == 0 && Work())
            {
            }

        byte[]? picture;
        lock (gate)
            if (!ready.TryDequeue(out picture)) return false;
        texture.SetRegion(0, 0, texture.Width, texture.Height, picture, texture.Width * -4);
        lock (gate)
        {
            free.Push(picture);
            Monitor.Pulse(gate);
        }

        return true;
    }

    public void Seek(double seconds)
    {
        lock (gate)
        {
            asked = seconds;
            hasEnded = false;
            while (ready.TryDequeue(out var picture)) free.Push(picture);
            foreach (var sound in Sounds) sound.Restart(seconds);
            Monitor.Pulse(gate);
        }
    }

    /// <summary>Called every frame, so that the thread refills the sound buffer.</summary>
    public void Wake()
    {
        if (thread is null)
            while (Work())
            {
            }

        lock (gate) Monitor.Pulse(gate);
    }

    /// <summary>Stops decoding. The thread then releases the video itself.</summary>
    public void Dispose()
    {
        foreach (var sound in Sounds) sound.Pause();
        lock (gate)
        {
            isClosed = true;
            Monitor.Pulse(gate);
        }

        if (thread is null) Film.Dispose();
    }

    private void Run()
    {
        while (true)
        {
            var hasWorked = Work();
            lock (gate)
            {
                if (isClosed) break;
                if (!hasWorked && asked is null) Monitor.Wait(gate, 100);
            }
        }

        Film.Dispose();
    }

    /// <summary>Decodes the next frame and sound that are needed. Returns false if there is nothing to do.</summary>
    private bool Work()
    {
        double? seek;
        byte[]? picture = null;
        lock (gate)
        {
            if (error is not null || isClosed) return false;
            seek = asked;
            asked = null;
            if (seek is null && !hasEnded) free.TryPop(out picture);
        }

        try
        {
            if (seek is { } seconds) Film.Seek(seconds);
            var hasWorked = seek is not null || picture is not null;
            if (picture is not null) Keep(picture, Film.ReadPicture(picture));
            foreach (var sound in Sounds) hasWorked |= ReadSound(sound);
            return hasWorked;
        }
        catch (Exception problem)
        {
            lock (gate) error = problem.Message;
            return false;
        }
    }

    private void Keep(byte[] picture, bool isThere)
    {
        lock (gate)
        {
            if (asked is null && isThere)
            {
                ready.Enqueue(picture);
                return;
            }

            hasEnded = asked is null;
            free.Push(picture);
        }
    }

    private bool ReadSound(VideoSound sound)
    {
        var frames = sound.Fill(Film);
        if (frames == 0) return false;
        lock (gate)
            if (asked is null) sound.Keep(frames);
        return true;
    }
}
