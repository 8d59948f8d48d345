using System;
using System.Globalization;
using System.IO;
using System.Threading;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class DeviceTests
{
    [Theory]
    [InlineData("https://example.org/a b?q=ß", true)]
    [InlineData("HTTP://example.org", true)]
    [InlineData("market://details?id=x", true)]
    [InlineData("itms-apps://example.org/app", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("C:\\Windows\\notepad.exe", false)]
    [InlineData("\\\\server\\share\\run.exe", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("www.example.org", false)]
    [InlineData("--help", false)]
    [InlineData("", false)]
    public void Game_opens_only_web_and_app_store_links(string address, bool opens)
    {
        using var game = new SteppedGame();
        Assert.Equal(opens, Addresses.Open(address));
        Assert.Equal(opens ? 1 : 0, game.Host.OpenedAddresses.Count);
        Assert.Equal(opens ? 0 : 1, game.Log.Count);
    }

    [Fact]
    public void System_language_does_not_affect_the_formatting_of_numbers()
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-AT");
            using var game = new SteppedGame();
            Assert.Equal("1.5", $"{1.5f}");
            var elsewhere = "";
            var thread = new Thread(() => elsewhere = $"{1.5f}");
            thread.Start();
            thread.Join();
            Assert.Equal("1.5", elsewhere);
            // The data of other cultures must still be available.
            Assert.Equal("1,5", 1.5.ToString(CultureInfo.GetCultureInfo("de-AT")));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Window_focus_handler_is_called_even_if_another_handler_throws()
    {
        using var game = new SteppedGame();
        bool? heard = null;
        Application.FocusChanged += static _ => throw new InvalidOperationException("This is a test exception.");
        Application.FocusChanged += hasFocus => heard = hasFocus;
        Application.RaiseFocusChanged(false);
        Assert.False(heard);
        Assert.Single(game.Log);
    }

    [Theory]
    [InlineData(typeof(IOException))]
    [InlineData(typeof(UnauthorizedAccessException))]
    public void Closing_the_terminal_does_not_end_the_game(Type error)
    {
        using var game = new SteppedGame();
        var terminal = Console.Error;
        try
        {
            Console.SetError(new ClosedTerminal((Exception)Activator.CreateInstance(error)!));
            EngineLog.Warning("Is anybody there?");
        }
        finally
        {
            Console.SetError(terminal);
        }

        Assert.Single(game.Log);
    }

    [Fact]
    public void Game_shows_a_message_when_quitting_if_the_preferences_cannot_be_saved()
    {
        using var game = new SteppedGame();
        Preferences.SetInt("volume", 7);
        Directory.CreateDirectory(Path.Combine(game.Host.DataFolder, "preferences.lock"));
        Application.Quit();
        game.StepFrames(1);
        Assert.True(Application.HasQuit);
        Assert.DoesNotContain('\n', Assert.Single(game.Log).Message);
        Assert.NotNull(Application.LastWord);
    }

    [Fact]
    public void Device_ID_stays_the_same_after_a_restart()
    {
        using var game = new SteppedGame();
        var id = DeviceInfo.DeviceId;
        Preferences.Flush();
        GameLoop.Begin(game.Host);
        Assert.Equal(id, DeviceInfo.DeviceId);
        Assert.NotEmpty(DeviceInfo.OperatingSystem);
        Assert.NotEmpty(DeviceInfo.Language);
        Assert.Contains('-', DeviceInfo.Locale);
        Assert.True(DeviceInfo.ProcessorCount > 0 && DeviceInfo.MemoryMegabytes > 0);
        Assert.NotEmpty(DeviceInfo.EngineVersion);
    }

    private sealed class ClosedTerminal(Exception error) : StringWriter
    {
        public override void WriteLine(string? value) => throw error;
    }
}
