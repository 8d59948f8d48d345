/*
 * Runs two ffmpeg processes on the same file, one for frames and one for sound, so that each can
 * be read at its own pace. The constructor calls Probe first, because Start needs the size and
 * rate for its arguments. ReadPicture and ReadSound then block until their pipe has filled the
 * buffer or ended. Seek replaces both processes, as a pipe can't be rewound.
 */
using System;
using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A video in a format that the engine can't read itself. Decoded by the ffmpeg program, if it is installed, which sends uncompressed
/// frames and sound through pipes.
/// </summary>
internal sealed class FfmpegFilm : Film
{
    private const int Channels = 2;
    private readonly FilmData data;
    private readonly string path;
    private Process? pictures;
    private Process? sound;

    public FfmpegFilm(FilmData data)
    {
        this.data = data;
        path = data.GetPath();
        try
        {
            (Width, Height, Rate) = Probe();
            // One stereo track is reported even if the file has none. ReadSound then returns 0,
            // for which VideoSound plays silence.
            Tracks = [(Channels, Sound.Rate)];
            Start(0.0);
        }
        catch
        {
            // Ends a process that has already started. Film.Open disposes the data again, which
            // has no further effect.
            Dispose();
            throw;
        }
    }

    public override bool ReadPicture(byte[] texels)
    {
        var size = Width * Height * 4;
        // A partial frame at the end of the pipe counts as the end of the video.
        return pictures!.StandardOutput.BaseStream.ReadAtLeast(texels.AsSpan(0, size), size, throwOnEndOfStream: false) == size;
    }

    public override int ReadSound(int track, Span<float> samples)
    {
        var bytes = MemoryMarshal.AsBytes(samples);
        var read = sound!.StandardOutput.BaseStream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        // Keeps only whole stereo pairs: 30 bytes are 7 floats, of which 6 are returned.
        return read / sizeof(float) / Channels * Channels;
    }

    public override void Seek(double seconds)
    {
        End(ref pictures);
        End(ref sound);
        Start(seconds);
    }

    public override void Dispose()
    {
        End(ref pictures);
        End(ref sound);
        data.Dispose();
    }

    private void Start(double seconds)
    {
        // The invariant culture ensures a decimal point, where some systems would write 2,5 for
        // 2.5.
        var from = seconds.ToString("0.######", CultureInfo.InvariantCulture);
        // The fixed size makes each frame exactly as long as ReadPicture expects. The fixed rate
        // puts frame n at n / Rate seconds, which VideoPlayer relies on.
        pictures = Run("-ss", from, "-i", path, "-map", "0:v:0", "-an", "-f", "rawvideo", "-pix_fmt", "rgba", "-s", $"{Width}x{Height}",
            "-r", Rate.ToString("0.######", CultureInfo.InvariantCulture), "pipe:1");
        // The question mark makes the sound optional, so that a silent video isn't an error for
        // the mapping.
        sound = Run("-ss", from, "-i", path, "-map", "0:a:0?", "-vn", "-f", "f32le", "-ac", "2", "-ar", "48000", "pipe:1");
    }

    /// <summary>
    /// Determines the video's size and frame rate. Converts the first frame to a format whose header contains these values.
    /// </summary>
    private (int Width, int Height, double Rate) Probe()
    {
        var probe = Run("-i", path, "-map", "0:v:0", "-frames:v", "1", "-f", "yuv4mpegpipe", "-pix_fmt", "yuv420p", "pipe:1");
        try
        {
            int width = 0, height = 0;
            var rate = 0.0;
            // Only the header line is read, for example "YUV4MPEG2 W640 H360 F30000:1001", which
            // gives 640, 360 and 30000 / 1001 = 29.97. Without output, the values stay 0 and are
            // rejected below.
            foreach (var part in (probe!.StandardOutput.ReadLine() ?? "").Split(' '))
            {
                if (part.Length < 2) continue;
                var value = part.AsSpan(1);
                if (part[0] == 'W') int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out width);
                if (part[0] == 'H') int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out height);
                if (part[0] != 'F' || part.IndexOf(':', StringComparison.Ordinal) is not (> 1 and var colon)) continue;
                double.TryParse(part.AsSpan(1, colon - 1), NumberStyles.None, CultureInfo.InvariantCulture, out rate);
                if (double.TryParse(part.AsSpan(colon + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var scale)) rate /= scale;
            }

            // The negated range also rejects NaN, which a rate of 0:0 would give.
            if (width is < 1 or > MostPixels || height is < 1 or > MostPixels || !(rate is > 0.1 and < 1000.0))
                throw new InvalidDataException("it isn't a supported video");
            return (width, height, rate);
        }
        finally
        {
            End(ref probe);
        }
    }

    /// <summary>
    /// Starts ffmpeg without a shell, so that arguments can't be misinterpreted. Network access is disabled, because a video file can refer
    /// to other addresses.
    /// </summary>
    private static Process Run(params string[] arguments)
    {
        var start = new ProcessStartInfo("ffmpeg") { RedirectStandardOutput = true, UseShellExecute = false, CreateNoWindow = true };
        // These options come before the arguments, because ffmpeg applies input options to the
        // next -i.
        foreach (var argument in (ReadOnlySpan<string>)["-v", "quiet", "-nostdin", "-protocol_whitelist", "file,pipe", .. arguments])
            start.ArgumentList.Add(argument);
        try
        {
            return Process.Start(start) ?? throw new InvalidDataException("ffmpeg can't be started");
        }
        catch (Win32Exception)
        {
            throw new InvalidDataException("it isn't an AVI file with JPEG frames, and other formats need ffmpeg, which isn't installed");
        }
    }

    private static void End(ref Process? process)
    {
        if (process is null) return;
        // ffmpeg may still be running, blocked on a full pipe that nobody reads any more.
        if (!process.HasExited) process.Kill();
        process.Dispose();
        // Clearing the caller's field makes a repeated call harmless, such as Dispose after a
        // failed Seek.
        process = null;
    }
}
