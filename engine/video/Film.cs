using System;

namespace Engine;

/// <summary>
/// Base class for reading a video from start to end. Frames and sound have independent read positions. Only one thread may use an instance
/// at a time.
/// </summary>
internal abstract class Film : IDisposable
{
    /// <summary>Maximum width and height in pixels. A larger video is damaged or malicious.</summary>
    protected const int MostPixels = 8192;

    public int Width { get; protected init; }
    public int Height { get; protected init; }

    /// <summary>Frames per second.</summary>
    public double Rate { get; protected init; }

    /// <summary>Duration in seconds; 0 if unknown.</summary>
    public double Length { get; protected init; }

    /// <summary>Each sound track's number of channels and sample rate.</summary>
    public (int Channels, int SampleRate)[] Tracks { get; protected init; } = [];

    /// <summary>Opens a video. Formats other than the game's own require ffmpeg.</summary>
    public static Film Open(FilmData data)
    {
        try
        {
            return (Film?)AviFilm.TryOpen(data) ?? new FfmpegFilm(data);
        }
        catch
        {
            data.Dispose();
            throw;
        }
    }

    /// <summary>Reads the next frame as RGBA pixels, starting with the top row. Returns false after the last frame.</summary>
    public abstract bool ReadPicture(byte[] texels);

    /// <summary>Reads the next interleaved samples. Returns their number, or 0 at the end.</summary>
    public abstract int ReadSound(int track, Span<float> samples);

    /// <summary>Continues at the frame visible at the given time.</summary>
    public abstract void Seek(double seconds);

    public abstract void Dispose();
}
