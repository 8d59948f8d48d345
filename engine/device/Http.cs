using System;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Sends web requests. Each request completes exactly once, on the main thread near the start of a frame.</summary>
public static class Http
{
    /// <summary>Maximum size of a response in bytes, so that a faulty server can't fill the memory. Videos have a higher limit.</summary>
    private const long MostBytes = 64L << 20, MostFilmBytes = 256L << 20;

    // Shared by all requests, so that connections can be reused.
    private static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Maximum duration of a request, including the download.</summary>
    public static TimeSpan TimeOut { get; internal set; } = TimeSpan.FromSeconds(15);

    /// <summary>Maximum duration of a video download.</summary>
    public static TimeSpan FilmTimeOut { get; internal set; } = TimeSpan.FromMinutes(5);

    /// <summary>Downloads a text, image or sound.</summary>
    public static Task<HttpAnswer> Get(string address, TimeSpan? timeOut = null) =>
        Ask(HttpMethod.Get, address, timeOut ?? TimeOut, MostBytes);

    /// <summary>Downloads a video, with higher limits for size and duration.</summary>
    public static Task<HttpAnswer> Download(string address) => Ask(HttpMethod.Get, address, FilmTimeOut, MostFilmBytes);

    /// <summary>Sends a POST request with an empty multipart form.</summary>
    public static Task<HttpAnswer> PostEmptyForm(string address) =>
        Ask(HttpMethod.Post, address, TimeOut, MostBytes, new MultipartFormDataContent());

    private static Task<HttpAnswer> Ask(HttpMethod method, string address, TimeSpan limit, long mostBytes, HttpContent? content = null)
    {
        var answer = new TaskCompletionSource<HttpAnswer>();
        _ = Task.Run(async () =>
        {
            var result = await Send(method, address, limit, mostBytes, content).ConfigureAwait(false);
            Background.Finish(() => answer.SetResult(result));
        });
        return answer.Task;
    }

    private static async Task<HttpAnswer> Send(
        HttpMethod method, string address, TimeSpan limit, long mostBytes, HttpContent? content)
    {
        using var timeOut = new CancellationTokenSource(limit);
        try
        {
            using var request = new HttpRequestMessage(method, address) { Content = content };
            using var response = await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, timeOut.Token)
                .ConfigureAwait(false);
            await response.Content.LoadIntoBufferAsync(mostBytes, timeOut.Token).ConfigureAwait(false);
            var body = await response.Content.ReadAsByteArrayAsync(timeOut.Token).ConfigureAwait(false);
            var status = (int)response.StatusCode;
            return new HttpAnswer(status, response.IsSuccessStatusCode ? null : $"HTTP {status} {response.ReasonPhrase}", body);
        }
        catch (OperationCanceledException)
        {
            return new HttpAnswer(0, $"No answer within {limit.TotalSeconds} seconds", []);
        }
        catch (Exception error)
        {
            // The caller must get an answer in any case.
            return new HttpAnswer(0, error.Message, []);
        }
    }
}
