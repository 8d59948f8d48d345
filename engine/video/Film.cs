using System;

namespace Engine;

/// <summary>A film that is read from front to back, pictures and sound each at their own pace. Used by one thread at a time.</summary>
internal abstract class Film : IDisposable
{
    /// <summary>What is larger is no film of a game but a broken or hostile file.</summary>
    protected const int MostPixels = 8192;

    public int Width { get; protected init; }
    public int Height { get; protected init; }

    /// <summary>Pictures a second.</summary>
    public double Rate { get; protected init; }

    /// <summary>Seconds; 0 when nobody knows.</summary>
    public double Length { get; protected init; }

    /// <summary>Channels and rate of each sound track.</summary>
    public (int Channels, int SampleRate)[] Tracks { get; protected init; } = [];

    /// <summary>Opens a film of our own kind, or with the help of another program any other.</summary>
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

    /// <summary>Reads the next picture as RGBA, highest row first; false after the last one.</summary>
    public abstract bool ReadPicture(byte[] texels);

    /// <summary>Reads interleaved samples that follow; answers how many, 0 after the last one.</summary>
    public abstract int ReadSound(int track, Span<float> samples);

    /// <summary>Goes on reading from the picture that is shown at a time.</summary>
    public abstract void Seek(double seconds);

    public abstract void Dispose();
}
