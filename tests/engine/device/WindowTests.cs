using System.Collections.Generic;
using System.IO;
using System.Threading;
using SDL;
using Xunit;
using static SDL.SDL3;

namespace Engine.Tests;

public sealed class WindowTests
{
    [Fact]
    public void Window_can_be_opened_and_closed_several_times()
    {
        for (var round = 0; round < 3; round++)
        {
            using var host = new WindowedHost("Window test", new Vector2Int(320, 180), Path.GetTempPath());
            GameLoop.Begin(host);
            Assert.Equal(new Vector2Int(320, 180), host.Window.Size);
            Assert.NotEqual(0, host.Window.FindFunction("glDrawElements"));

            var closer = new SceneObject("Closer").Add<ClosesTheWindow>();
            host.Run();

            Assert.Equal(3, closer.Frames);
            Assert.Equal([true, false], closer.Focus[^2..]);
        }
    }

    [Fact]
    public void Game_time_does_not_jump_when_the_computer_wakes_from_sleep()
    {
        using var host = new WindowedHost("Window test", new Vector2Int(320, 180), Path.GetTempPath());
        GameLoop.Begin(host);
        var sleeper = new SceneObject("Sleeper").Add<FallsAsleep>();
        host.Run();
        Assert.InRange(sleeper.StepAfterwards, 0f, 1f);
    }

    private sealed class FallsAsleep : Component
    {
        private int frames;

        public float StepAfterwards { get; private set; }

        protected internal override void OnFrame()
        {
            if (++frames == 3) Thread.Sleep(2100);
            if (frames == 4) StepAfterwards = Time.UnscaledDelta;
            if (frames == 5) Application.Quit();
        }
    }

    private sealed class ClosesTheWindow : Component
    {
        public int Frames { get; private set; }
        public List<bool> Focus { get; } = [];

        protected internal override void OnFocusChanged(bool hasFocus) => Focus.Add(hasFocus);

        protected internal override unsafe void OnFrame()
        {
            if (++Frames != 2) return;
            foreach (var type in new[]
            {
                SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED,
                SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED
            })
            {
                var report = new SDL_Event { type = (uint)type };
                SDL_PushEvent(&report);
            }
        }
    }
}
