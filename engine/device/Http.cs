using System;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Asks servers. Every request gets exactly one answer, on the main thread, in the frame's second phase.</summary>
public static class Http
{
    /// <summary>What is larger was not meant for a game: a server that sends on and on would fill the memory.</summary>
    private const long MostBytes = 64L << 20, MostFilmBytes = 256L << 20;

    // One client for all requests: it keeps connections open, and the number of requests is not limited.
    private static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>For the whole request, from the first connection to the last byte.</summary>
    public static TimeSpan TimeOut { get; internal set; } = TimeSpan.FromSeconds(15);

    /// <summary>The same for films, which are large.</summary>
    public static TimeSpan FilmTimeOut { get; internal set; } = TimeSpan.FromMinutes(5);

    /// <summary>Texts, pictures and sounds alike: what came is the answer's body.</summary>
    public static Task<HttpAnswer> Get(string address, TimeSpan? timeOut = null) =>
        Ask(HttpMethod.Get, address, timeOut ?? TimeOut, MostBytes);

    /// <summary>The same for films.</summary>
    public static Task<HttpAnswer> Download(string address) => Ask(HttpMethod.Get, address, FilmTimeOut, MostFilmBytes);

    /// <summary>Posts a form of several parts without any part.</summary>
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
            // Whatever went wrong, someone waits for an answer.
            return new HttpAnswer(0, error.Message, []);
        }
    }
}
