using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Events;

public sealed class SafeActionTests
{
    private readonly List<string> heard = [];

    [Fact]
    public void Handler_subscribed_twice_is_called_only_once()
    {
        var action = new SafeAction();
        action.Subscribe(A);
        action.Subscribe(B);
        action.Subscribe(A);
        action.Invoke();
        Assert.Equal(["b", "a"], heard);
        Assert.Equal(2, action.Count);
    }

    [Fact]
    public void Event_raised_by_a_handler_waits_until_all_other_handlers_have_run()
    {
        var action = new SafeAction<int>();
        void Late(int value) => heard.Add($"late {value}");
        void Once(int value)
        {
            heard.Add($"once {value}");
            action.Subscribe(Late);
            action.Unsubscribe(Once);
            action.Invoke(value + 1);
            Assert.Equal(2, action.Count);
        }

        void Last(int value) => heard.Add($"last {value}");
        action.Subscribe(Once);
        action.Subscribe(Last);
        action.Invoke(1);
        Assert.Equal(["once 1", "last 1", "last 2", "late 2"], heard);
    }

    [Fact]
    public void Handlers_of_destroyed_components_are_not_called()
    {
        using var game = new SteppedGame();
        var action = new SafeAction();
        var first = new SceneObject("First").Add<Listener>();
        var second = new SceneObject("Second").Add<Listener>();
        first.Heard = () => second.Destroy();
        action.Subscribe(first.Hear);
        action.Subscribe(second.Hear);
        action.Subscribe(A);
        action.Invoke();
        Assert.Equal(0, second.Calls);
        Assert.Equal(2, action.Count);
        first.Destroy();
        action.Prune();
        action.Invoke();
        Assert.Equal(1, first.Calls);
        Assert.Equal(["a", "a"], heard);
    }

    [Fact]
    public void Handlers_of_destroyed_components_are_removed_even_if_the_event_never_occurs()
    {
        using var game = new SteppedGame();
        var action = new SafeAction();
        for (var level = 0; level < 5; level++)
        {
            var listener = new SceneObject("Level").Add<Listener>();
            action.Subscribe(listener.Hear);
            Assert.Equal(1, action.Count);
            listener.Destroy();
        }
    }

    [Fact]
    public void Subscription_changes_made_by_a_handler_are_kept_if_it_throws()
    {
        var action = new SafeAction();
        void Fail()
        {
            action.Subscribe(B);
            action.Unsubscribe(Fail);
            throw new InvalidOperationException();
        }

        action.Subscribe(Fail);
        action.Subscribe(A);
        Assert.Throws<InvalidOperationException>(action.Invoke);
        Assert.Equal(2, action.Count);
        action.Invoke();
        Assert.Equal(["a", "b"], heard);
    }

    [Fact]
    public void Exception_in_a_nested_event_does_not_remove_a_new_subscriber()
    {
        var action = new SafeAction<int>();
        void Handler(int value)
        {
            if (value == 2) throw new InvalidOperationException();
            if (value != 1) return;
            action.Invoke(2);
            action.Subscribe(Other);
        }

        void Other(int value) => heard.Add($"{value}");
        action.Subscribe(Handler);
        Assert.Throws<InvalidOperationException>(() => action.Invoke(1));
        action.Invoke(3);
        Assert.Equal(["3"], heard);
    }

    [Fact]
    public void Clearing_an_event_in_a_handler_prevents_the_remaining_handlers_from_running()
    {
        var action = new SafeAction<int, int>();
        action.Subscribe((_, _) =>
        {
            action.Subscribe((a, b) => heard.Add($"{a}{b}"));
            action.Clear();
        });
        action.Subscribe((_, _) => heard.Add("never"));
        action.Invoke(1, 2);
        Assert.Empty(heard);
        action.Invoke(3, 4);
        Assert.Equal(["34"], heard);
    }

    private void A() => heard.Add("a");
    private void B() => heard.Add("b");

    private sealed class Listener : Component
    {
        public int Calls { get; private set; }
        public Action? Heard { get; set; }

        public void Hear()
        {
            Calls++;
            Heard?.Invoke();
        }
    }
}
