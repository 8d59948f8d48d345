using System;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Asks servers. Every request gets exactly one answer, on the main thread, in the frame's second phase.</summary>
public static class Http
{
    // One client for all requests: it keeps connections open, and the number of requests is not limited.
    private static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>For the whole request, from the first connection to the last byte.</summary>
    public static TimeSpan TimeOut { get; internal set; } = TimeSpan.FromSeconds(15);

    /// <summary>Texts, pictures and sounds alike: what came is the answer's body.</summary>
    public static Task<HttpAnswer> Get(string address) => Ask(HttpMethod.Get, address, TimeOut);

    /// <summary>The same for films, which may take as long as they need.</summary>
    public static Task<HttpAnswer> Download(string address) => Ask(HttpMethod.Get, address, Timeout.InfiniteTimeSpan);

    /// <summary>Posts a form of several parts without any part.</summary>
    public static Task<HttpAnswer> PostEmptyForm(string address) => Ask(HttpMethod.Post, address, TimeOut, new MultipartFormDataContent());

    private static Task<HttpAnswer> Ask(HttpMethod method, string address, TimeSpan limit, HttpContent? content = null)
    {
        var answer = new TaskCompletionSource<HttpAnswer>();
        _ = Task.Run(async () =>
        {
            var result = await Send(method, address, limit, content).ConfigureAwait(false);
            Background.Finish(() => answer.SetResult(result));
        });
        return answer.Task;
    }

    private static async Task<HttpAnswer> Send(HttpMethod method, string address, TimeSpan limit, HttpContent? content)
    {
        using var timeOut = new CancellationTokenSource(limit);
        try
        {
            using var request = new HttpRequestMessage(method, address) { Content = content };
            using var response = await Client.SendAsync(request, timeOut.Token).ConfigureAwait(false);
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
