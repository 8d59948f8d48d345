using System;
using System.Net;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;
using Version = QuenbyCore.Versioning.Version;

namespace QuenbyCore.Tests.Startup;

public sealed class TrackingTests : IDisposable
{
    private readonly SteppedGame game = new();
    private HttpListener server = new();
    private string address = "";
    private string asked = "";

    public void Dispose()
    {
        server.Close();
        game.Dispose();
    }

    [Fact]
    public void Game_without_a_tracking_key_sends_no_tracking_request() => Assert.Equal(AssetResultCode.Ignore, Run());

    [Fact]
    public void Tracking_request_is_repeated_until_it_succeeds()
    {
        StartServer();
        _ = Serve(500);
        Assert.Equal(AssetResultCode.Failure, Run("key 1"));
        Assert.False(Preferences.Has(SteamDataSuite.PLAYER_PREF_KEY));
        _ = Serve(200);
        Assert.Equal(AssetResultCode.Success, Run());
        Assert.Equal("POST /ca/key%201/", asked);
        // The test server only answers one request. The second run must succeed nevertheless, because it sends none.
        Assert.Equal(AssetResultCode.Success, Run());
    }

    private void StartServer()
    {
        for (var port = 49152; ; port++)
        {
            address = $"http://127.0.0.1:{port}";
            server.Prefixes.Add(address + "/");
            try
            {
                server.Start();
                return;
            }
            catch (HttpListenerException) when (port < 49252)
            {
                // The port is in use. The next port needs a new listener, because one that has failed to start can't be used again.
                server = new HttpListener();
            }
        }
    }

    private async Task Serve(int status)
    {
        HttpListenerContext context;
        try
        {
            context = await server.GetContextAsync().ConfigureAwait(false);
        }
        catch (ObjectDisposedException)
        {
            // The server was closed because the test has ended.
            return;
        }

        asked = $"{context.Request.HttpMethod} {context.Request.RawUrl}";
        context.Response.StatusCode = status;
        context.Response.Close();
    }

    private AssetResultCode Run(string? key = null)
    {
        if (key is not null)
        {
            Resources.Provide("Storage/SteamDataSuite.apiBaseAddress", new TextAsset(address));
            var metadata = new Metadata();
            metadata.Lookup["SteamDataSuiteKey"] = MetadataBase.Data.Of(key);
            var version = new Version();
            version.SetVersion("a", "b", "c", "", "1", "1", "1", null, null, default, "host", metadata);
            Resources.Provide(Version.VERSION_RESOURCE_PATH, version);
        }

        var step = new SteamDataSuite().Initialize(new AssetManagerData());
        game.StepUntil(() => step.IsCompleted);
        return step.GetAwaiter().GetResult().status;
    }
}
