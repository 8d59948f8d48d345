using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Vimbrel.Tests.Kit;

/// <summary>A small local HTTP server that serves files and can simulate faults.</summary>
public sealed class ContentServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource closing = new();
    private readonly ConcurrentDictionary<string, int> requests = new();
    private int busy;

    public ContentServer(IReadOnlyDictionary<string, byte[]> files)
    {
        Files = new ConcurrentDictionary<string, byte[]>(files);
        listener.Start();
        _ = Task.Run(Listen);
    }

    /// <summary>Creates a server for the files of a folder, addressed by their relative paths.</summary>
    public static ContentServer Of(string folder)
    {
        var files = new Dictionary<string, byte[]>();
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            files.Add(Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file));
        return new ContentServer(files);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";

    /// <summary>The served files by path. Can be changed at any time.</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; }

    /// <summary>Handles a request in place of the server, to simulate faults. If it returns false, the server sends the file.</summary>
    public Func<string, Stream, CancellationToken, Task<bool>>? Misbehave { get; set; }

    /// <summary>Whether the server is still sending a file.</summary>
    public bool IsBusy => Volatile.Read(ref busy) > 0;

    public int RequestsFor(string path) => requests.GetValueOrDefault(path);
    public IEnumerable<string> Requested => requests.Keys;

    public void Dispose()
    {
        closing.Cancel();
        listener.Dispose();
    }

    public static byte[] Head(string status, long length) =>
        Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture, $"HTTP/1.1 {status}\r\nContent-Length: {length}\r\n\r\n"));

    private async Task Listen()
    {
        try
        {
            while (true) _ = Serve(await listener.AcceptTcpClientAsync(closing.Token).ConfigureAwait(false));
        }
        catch (Exception) when (closing.IsCancellationRequested)
        {
        }
    }

    private async Task Serve(TcpClient client)
    {
        using var connection = client;
        // Sends short responses immediately. By default the system would delay them.
        client.NoDelay = true;
        try
        {
            await using var stream = connection.GetStream();
            while (await ReadPath(stream).ConfigureAwait(false) is { } path)
            {
                requests.AddOrUpdate(path, 1, static (_, count) => count + 1);
                if (Misbehave is { } misbehave && await misbehave(path, stream, closing.Token).ConfigureAwait(false)) return;
                Interlocked.Increment(ref busy);
                try
                {
                    var found = Files.TryGetValue(path, out var content);
                    content ??= [];
                    await stream.WriteAsync(Head(found ? "200 OK" : "404 Not Found", content.Length), closing.Token).ConfigureAwait(false);
                    await stream.WriteAsync(content, closing.Token).ConfigureAwait(false);
                }
                finally
                {
                    Interlocked.Decrement(ref busy);
                }
            }
        }
        catch (Exception error) when (error is IOException or OperationCanceledException or SocketException)
        {
            // The game has closed the connection, or the test has ended.
        }
    }

    private async Task<string?> ReadPath(NetworkStream stream)
    {
        // The text received so far. It never contains more than one request, because the game sends the next one only after it has received
        // the requested file.
        var head = "";
        var buffer = new byte[4096];
        while (!head.EndsWith("\r\n\r\n", StringComparison.Ordinal))
        {
            var length = await stream.ReadAsync(buffer, closing.Token).ConfigureAwait(false);
            if (length == 0) return null;
            head += Encoding.ASCII.GetString(buffer, 0, length);
        }

        return Uri.UnescapeDataString(head.Split(' ')[1].TrimStart('/'));
    }
}
