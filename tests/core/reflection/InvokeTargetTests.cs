/*
 * Checks the targets that bind a component to one of its variables or methods by display name. The
 * property targets read and write directly, while an InvokeMethodTrack calls methods as a timeline
 * plays. The controlled components act on another component, so each test assigns that one before
 * it uses the target. A SteppedGame advances time by exact amounts.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests;

public sealed class InvokeTargetTests
{
    [Fact]
    public void Variable_of_a_component_is_read_and_written_by_name()
    {
        using var game = new SteppedGame();
        var fire = new SceneObject("Fire").Add<ControlledParticleSystem>();
        fire.particleSystem = fire.Object.Add<ParticleSystem>();
        var shown = new InvokeBoolPropertyTarget { target = fire, invokable = "Enabled" };
        // Writing the variable runs the setter of the component, which switches off the renderer
        // of the particle system.
        shown.Set(false);
        Assert.False(fire.particleSystem.Renderer.Enabled);
        Assert.False(shown.Get());
        Assert.Equal("Enabled of Fire", shown.ToString());

        var alive = new InvokeBoolPropertyTarget { target = fire, invokable = "Is Alive" };
        Assert.True(alive.Get());
        Assert.Throws<InvokableVariableAccessException>(() => alive.Set(false));
        Assert.Throws<InvokableNotFoundException>(() => new InvokeBoolPropertyTarget { target = fire, invokable = "Nothing" }.Get());
        fire.Destroy();
        // A destroyed component counts as no target, although the field still refers to it.
        Assert.Equal("Target is not set", Assert.Throws<InvalidOperationException>(() => alive.Get()).Message);
    }

    [Fact]
    public void Enum_variable_accepts_a_value_of_another_enum_with_the_same_number()
    {
        using var game = new SteppedGame();
        var door = new SceneObject("Door").Add<ControlledCollider>();
        door.collider = door.Object.Add<BoxCollider>();
        var state = new InvokeEnumPropertyTarget { target = door, invokable = "Collider State" };
        // The value is carried over by its number, so a PlayState arrives as the ColliderState
        // with the same number, and reading returns the type of the variable.
        state.Set(PlayState.Playing);
        Assert.Equal(ColliderState.EnabledTrigger, door.ColliderState);
        Assert.Equal(ColliderState.EnabledTrigger, state.Get());
    }

    [Fact]
    public void Timeline_calls_a_method_at_the_start_of_a_clip()
    {
        using var game = new SteppedGame();
        var fire = new SceneObject("Fire").Add<ControlledParticleSystem>();
        fire.particleSystem = fire.Object.Add<ParticleSystem>();
        var track = new InvokeMethodTrack();
        // The clip names just the method; the component to call it on comes from the binding of
        // the track.
        track.clips.Add(new InvokeMethodClip { start = 0.5, duration = 1.0, TargetMethod = { invokable = "Pause" } });
        track.clips.Add(new InvokeMethodClip { start = 1.0, duration = 0.1, TargetMethod = { invokable = "Dance" } });
        var scenery = new SceneObject("Scene").Add<ControlledTimelineDirector>();
        scenery.director = scenery.Object.Add<Director>();
        scenery.director.Asset = new Timeline { tracks = { track } };
        scenery.director.SetBinding(track, fire);
        scenery.Play();
        // The time is now 0.4, shortly before the first clip starts at 0.5; the next step reaches
        // 0.6 and must pause the fire.
        game.Step(0.4);
        Assert.NotEqual(PlayState.Paused, fire.PlayState);
        game.Step(0.2);
        Assert.Equal(PlayState.Paused, fire.PlayState);
        fire.Play();
        // At 1.2 the first clip is still running until 1.5, but it must not pause the fire again.
        // The second clip has started meanwhile, and its unknown method is logged once instead of
        // stopping the timeline.
        game.Step(0.6);
        Assert.Equal(PlayState.Playing, fire.PlayState);
        Assert.Single(game.Log, entry => entry.Message == "Could not get name for Dance");
    }
}
