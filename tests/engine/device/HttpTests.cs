using System;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class HttpTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly TcpListener server = new(IPAddress.Loopback, 0);
    private readonly TimeSpan timeOut = Http.TimeOut;
    private TcpClient? silent;

    public HttpTests() => server.Start();

    private string Address => $"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/news";

    public void Dispose()
    {
        Http.TimeOut = timeOut;
        silent?.Dispose();
        server.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 200, "hello", false, false)]
    [InlineData("HTTP/1.1 500 Oh no\r\nContent-Length: 3\r\n\r\nwhy", 500, "why", false, true)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhello", 0, "", true, false)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 1000000000\r\n\r\nhello", 0, "", true, false)]
    [InlineData("nonsense\r\n\r\n", 0, "", true, false)]
    public void HTTP_request_returns_the_status_and_text_of_the_response(
        string reply, int status, string body, bool isNetworkError, bool isHttpError)
    {
        var asked = Serve(reply);
        var answer = WaitFor(Http.Get(Address));
        Assert.Equal((status, body, isNetworkError, isHttpError), (answer.Status, answer.Text, answer.IsNetworkError, answer.IsHttpError));
        Assert.StartsWith("GET /news HTTP/1.1", WaitFor(asked), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhello")]
    public void HTTP_request_fails_after_a_time_limit_if_the_server_stops_responding(string beginning)
    {
        Http.TimeOut = TimeSpan.FromMilliseconds(300);
        _ = Begin(beginning);
        Assert.True(WaitFor(Http.Get(Address)).IsNetworkError);
    }

    [Fact]
    public void HTTP_request_can_send_an_empty_form()
    {
        var asked = Serve("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        Assert.Null(WaitFor(Http.PostEmptyForm(Address)).Error);
        Assert.Contains("multipart/form-data", WaitFor(asked), StringComparison.Ordinal);
        foreach (var address in new[] { "", "no address", "file:///etc/hostname" }) Assert.True(WaitFor(Http.Get(address)).IsNetworkError);
    }

    /// <summary>Sends the given text to the next client, and then keeps the connection open.</summary>
    private async Task Begin(string reply)
    {
        silent = await server.AcceptTcpClientAsync().ConfigureAwait(false);
        await silent.GetStream().WriteAsync(Encoding.ASCII.GetBytes(reply)).ConfigureAwait(false);
    }

    private async Task<string> Serve(string reply)
    {
        using var connection = await server.AcceptTcpClientAsync().ConfigureAwait(false);
        await using var stream = connection.GetStream();
        var buffer = new byte[4096];
        var length = await stream.ReadAsync(buffer).ConfigureAwait(false);
        await stream.WriteAsync(Encoding.ASCII.GetBytes(reply)).ConfigureAwait(false);
        return Encoding.ASCII.GetString(buffer, 0, length);
    }

    private T WaitFor<T>(Task<T> task)
    {
        game.StepUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
