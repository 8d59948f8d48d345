using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class StoredMethodCallTests
{
    [Fact]
    public void Remaining_stored_method_calls_run_after_one_of_them_fails()
    {
        using var game = new SteppedGame();
        var diary = new SceneObject("Diary").Add<Diary>();
        var gone = new SceneObject("Gone").Add<Diary>();
        var sleeping = new SceneObject("Sleeping");
        sleeping.SetActive(false);
        var calls = new WiredCalls()
            .Add(diary, "Note")
            .Add(gone, "Note")
            .Add(diary, "Note", "text")
            .Add(diary, "Note", 3)
            .Add(diary, "Visit", DayOfWeek.Friday)
            .Add(diary, "Fail")
            .Add(diary, "NoSuchThing", 1.5f)
            .Add(diary, "Speed", 1.5f)
            .Add(diary, "Enabled", false)
            .Add(diary, "Look", sleeping)
            .Add(sleeping, "SetActive", true);
        calls.calls.Add(new WiredCall { operation = "Note" });
        gone.Object.Destroy();

        calls.Invoke();
        calls.Invoke();

        string[] round = ["nothing", "text", "3", "Friday", "speed 1.5", "Sleeping"];
        Assert.Equal(round.Concat(round), diary.Lines);
        Assert.False(diary.Enabled);
        Assert.True(sleeping.ActiveSelf);
        // The call that throws is logged each time, but the call to a missing method only once.
        Assert.Equal(3, game.Log.Count(entry => entry.Level == LogLevel.Error));
    }

    private sealed class Diary : Component
    {
        public List<string> Lines { get; } = [];
        public float Speed { set => Lines.Add(FormattableString.Invariant($"speed {value}")); }
        public void Note() => Lines.Add("nothing");
        public void Note(string text) => Lines.Add(text);
        public void Note(int number) => Lines.Add(FormattableString.Invariant($"{number}"));
        public void Visit(DayOfWeek day) => Lines.Add(day.ToString());
        public void Look(SceneObject at) => Lines.Add(at.Name);
        public void Fail() => throw new InvalidOperationException("This is a test exception.");
    }
}
