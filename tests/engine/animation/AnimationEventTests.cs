/*
 * Checks that animation events call the right methods, with the right arguments, as often as
 * playback passes them. Build puts an Animator with a single state and an Ears component on the
 * same object. Stepping the game plays the clip, the events call methods on Ears by name, and the
 * tests compare what it has recorded.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class AnimationEventTests
{
    /// <summary>
    /// The clip has the events a, b and c at 0, 0.5 and 1 s. It starts at the given time and plays for one frame of the given duration in
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData(false, 0f, 0.25, "a")]
    [InlineData(false, 0f, 3.0, "abc")]
    [InlineData(false, 0.5f, 0.1, "b")]
    [InlineData(false, 0.6f, 1.0, "c")]
    [InlineData(true, 0f, 2.25, "abcabca")]
    [InlineData(true, 3.6f, 1.0, "cab")]
    public void Animation_event_is_raised_once_each_time_playback_passes_it(bool loops, float start, double step, string expected)
    {
        using var game = new SteppedGame();
        // The events are added out of order on purpose, as they must be raised in order of time.
        var clip = new AnimationClip("Clip", 1f, loops).Call(1f, "OnText", text: "c").Call(0f, "OnText", text: "a")
            .Call(0.5f, "OnText", text: "b");
        var (animator, ears) = Build(clip);
        // An event exactly at the start time is raised too. Starting at 3.6 in a loop means 0.6
        // within the clip: one second later playback has passed c and a at the wrap and b at 4.5,
        // which gives "cab".
        animator.Play(NameHash.Of("State"), 0, start);
        game.StepFrames(1, step);
        Assert.Equal(expected, string.Concat(ears.Heard));
    }

    [Fact]
    public void Animation_event_can_pass_an_argument_of_any_supported_type()
    {
        using var game = new SteppedGame();
        var clip = new AnimationClip("Clip", 1f, loops: true);
        // Each event carries the same number, value and text, and the parameter type of the method
        // decides which one it receives. The number 2 becomes Tuesday for the enum, and a
        // ClipEvent parameter gets the whole event.
        foreach (var method in new[] { "OnNothing", "OnNumber", "OnKind", "OnValue", "OnText", "OnRecord", "OnNobody" })
            clip.Call(0f, method, 2, 0.5f, "text");
        var (_, ears) = Build(clip);
        game.StepFrames(1, 0.5);
        Assert.Equal(["nothing", 2, DayOfWeek.Tuesday, 0.5f, "text", clip.events[0].text + clip.events[0].number], ears.Heard);
        // The loop passes the events several more times, but the missing method OnNobody must be
        // logged only once.
        game.StepFrames(5, 0.5);
        Assert.Contains("OnNobody", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    private static (Animator Animator, Ears Ears) Build(AnimationClip clip)
    {
        var controller = new AnimatorController("Speaker");
        controller.Layer("Body").State("State", clip);
        var animator = new SceneObject("Speaker").Add<Animator>();
        animator.Controller = controller;
        return (animator, animator.Object.Add<Ears>());
    }

    /// <summary>
    /// The events find these methods by name, so renaming one breaks the tests even though no code
    /// calls it directly.
    /// </summary>
    private sealed class Ears : Component
    {
        public List<object> Heard { get; } = [];
        private void OnNothing() => Heard.Add("nothing");
        private void OnNumber(int number) => Heard.Add(number);
        private void OnKind(DayOfWeek kind) => Heard.Add(kind);
        private void OnValue(float value) => Heard.Add(value);
        private void OnText(string text) => Heard.Add(text);
        private void OnRecord(ClipEvent all) => Heard.Add(all.text + all.number);
    }
}
