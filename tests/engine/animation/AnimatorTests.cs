/*
 * Checks the animator by building small controllers in code, starting them with Play and advancing
 * a SteppedGame by frames of known length. Many tests hold a Diary, which writes down state and
 * machine callbacks, and compare the text from Take() with the exact expected order; others read
 * states, parameters or transition progress directly. Take() also empties the record, so a call
 * before the part under test throws away the lines from starting up. The Diary replaces the static
 * AnimatorController.NameListener until it is disposed, hence the using declarations.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>
/// In the expected texts, "+X" means that state X was entered, "-X" that it was exited, "[X" and
/// "X]" that machine X was entered and exited, and "xX" that the behaviour was disabled. "X 0.1" is
/// an update with its normalised time, recorded only if WithUpdates is set.
/// </summary>
public sealed class AnimatorTests
{
    /// <summary>
    /// Frame length in seconds. A state without a clip gains 0.1 of normalised time in such a frame
    /// at normal speed, which keeps the expected numbers easy to add up.
    /// </summary>
    private const double Tenth = 0.1;

    [Fact]
    public void Animator_leaves_the_old_state_only_when_the_transition_ends()
    {
        using var game = new SteppedGame();
        using var diary = new Diary { WithUpdates = true };
        var controller = new AnimatorController("Guard").Trigger("Strike");
        var body = controller.Layer("Body");
        var idle = body.State("Idle");
        // The transition of 0.2 seconds spans two frames, so one frame can be observed in its
        // middle.
        idle.To(body.State("Attack")).When("Strike").Over(0.2f);
        var animator = Play(controller);

        game.StepFrames(1, Tenth);
        Assert.Equal("[Body, +Idle, Idle 0.1", diary.Take());
        // The frame updates Idle first and starts the transition afterwards, so Attack is entered
        // but gets its first update one frame later. Starting the transition also uses up the
        // trigger, which therefore reads false again.
        animator.SetBool(NameHash.Of("Strike"), true);
        game.StepFrames(1, Tenth);
        Assert.Equal("Idle 0.2, +Attack", diary.Take());
        Assert.False(animator.GetBool(NameHash.Of("Strike")));
        // Until the transition ends, the old state remains the current one and the new state is
        // only the next one. Is() accepts both the short name and the name with its layer in
        // front.
        Assert.True(animator.GetCurrentState(0).Is("Idle"));
        Assert.True(animator.GetNextState(0).Is("Body.Attack"));
        game.StepFrames(1, Tenth);
        Assert.Equal("Idle 0.3, Attack 0.1", diary.Take());
        // One frame of 0.1 seconds out of 0.2 gives 0.5.
        Assert.Equal(0.5f, animator.GetTransitionProgress(0), 3);
        // The extra millisecond takes the sum to 0.201, past the end at 0.2 whatever the rounding.
        // The diary prints two decimals, so 0.401 still appears as 0.4.
        game.StepFrames(1, Tenth + 0.001);
        Assert.Equal("Idle 0.4, Attack 0.2, -Idle", diary.Take());
        Assert.True(animator.GetCurrentState(0).Is("Attack"));
        Assert.False(animator.IsInTransition(0));
    }

    /// <summary>
    /// Holds the overlap that combos rely on: the shared "Attack" name must be entered by the next
    /// swing before the previous swing exits it, so that a count of active attacks does not touch
    /// zero in between.
    /// </summary>
    [Fact]
    public void Next_attack_of_a_combo_starts_before_the_previous_attack_ends()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var attacking = 0;
        var dropped = false;
        diary.Heard = (_, line) =>
        {
            if (line == "+Attack") attacking++;
            // The compound assignment evaluates its right side even if dropped is already true, so
            // the count is decremented on each exit. Between two swings it goes from 1 to 2 and
            // back to 1; with the order reversed it would pass through 0 and set dropped.
            if (line == "-Attack") dropped |= --attacking == 0;
        };
        var controller = new AnimatorController("Hero").Trigger("AttackTrigger");
        var body = controller.Layer("Body");
        var idle = body.State("Locomotion");
        var fight = body.Machine("Fight");
        // Each state carries a second name, so one entry writes two lines, such as "+Attack,
        // +Attack01". The handler compares whole lines and therefore counts only the shared name.
        ControllerState first = fight.State("Attack01").Named("Attack"), second = fight.State("Attack02").Named("Attack"),
            last = fight.State("AttackFinal").Named("Attack");
        // The target is a machine, not a state. Entering it leads to Attack01, the state added to
        // it first.
        idle.To(fight).When("AttackTrigger").Over(0.1f);
        first.To(second).When("AttackTrigger").After(0.5f).Over(0.1f);
        second.To(last).When("AttackTrigger").After(0.5f).Over(0.1f);
        // Without a condition, this transition starts by itself once the last attack has played to
        // its end.
        last.To(idle).After(1f).Over(0.1f);
        var animator = Play(controller);
        game.StepFrames(1, Tenth);
        diary.Take();

        // Each pass presses the trigger once and waits 0.7 seconds, long enough for the new attack
        // to replace the old one, so exactly one is active after the step.
        for (var swing = 0; swing < 3; swing++)
        {
            animator.SetBool(NameHash.Of("AttackTrigger"), true);
            game.Step(0.7, Tenth);
            Assert.Equal(1, attacking);
        }

        // Must be checked before the last step, because the final attack has no successor: its
        // exit brings the count to zero and sets dropped.
        Assert.False(dropped);
        Assert.Equal(
            "[Fight, +Attack, +Attack01, -Locomotion, +Attack, +Attack02, -Attack, -Attack01, +Attack, +AttackFinal, -Attack, -Attack02",
            diary.Take());
        // The machine is left only after the last of its states has been exited, which is why
        // "Fight]" comes at the end.
        game.Step(1, Tenth);
        Assert.Equal("+Locomotion, -Attack, -AttackFinal, Fight]", diary.Take());
    }

    /// <summary>
    /// A behaviour that waits for a normalised time of 1 must get an update at or beyond it before
    /// the following state is entered. Here Attack goes from 0.9 to 1.1, and that update precedes
    /// "+Weak".
    /// </summary>
    [Fact]
    public void Animator_state_reports_its_end_before_the_next_state_starts()
    {
        using var game = new SteppedGame();
        using var diary = new Diary { WithUpdates = true };
        var controller = new AnimatorController("Tentacle");
        var body = controller.Layer("Body");
        var attack = body.State("Attack");
        attack.To(body.State("Weak")).After(1f);
        Play(controller);
        game.StepFrames(1, 0.9);
        diary.Take();
        game.StepFrames(1, 0.2);
        // Even a transition without a given duration needs this further frame: both states are
        // updated, then the old one exits. Weak starts from zero, since the 0.1 by which Attack
        // overshot its end is not passed on, and so it shows 0.2.
        game.StepFrames(1, 0.2);
        Assert.Equal("Attack 1.1, +Weak, Attack 1.3, Weak 0.2, -Attack", diary.Take());
    }

    /// <summary>
    /// Between two different states the new one is entered before the old one exits. When a state
    /// follows itself the order is reversed, so a behaviour can clean up in its exit callback
    /// without undoing what its enter callback has just set up.
    /// </summary>
    [Fact]
    public void Restarting_an_animator_state_calls_its_exit_callback_before_its_enter_callback()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var controller = new AnimatorController("Hero").Trigger("Again");
        var body = controller.Layer("Body");
        var locomotion = body.State("Locomotion");
        body.State("Jump");
        locomotion.To(locomotion).When("Again").Over(0.2f);
        var animator = Play(controller);
        game.StepFrames(1, Tenth);
        diary.Take();

        // Two requests before the same frame: the later one wins, and Jump gets no callbacks at
        // all. The new position can be read at once, while the callbacks wait for the next frame.
        animator.Play(NameHash.Of("Jump"));
        animator.Play(NameHash.Of("Locomotion"));
        Assert.Equal(0f, animator.GetCurrentState(0).NormalizedTime);
        game.StepFrames(1, Tenth);
        Assert.Equal("-Locomotion, +Locomotion", diary.Take());

        // The same order must hold for a transition from the state to itself, although it takes
        // 0.2 seconds. Five frames are more than enough to complete it, and the used trigger does
        // not start it again.
        animator.SetBool(NameHash.Of("Again"), true);
        game.StepFrames(5, Tenth);
        Assert.Equal("-Locomotion, +Locomotion", diary.Take());
    }

    /// <summary>
    /// Covers both halves of a save: which numbers describe a running transition, and how Play and
    /// CrossFade rebuild it on another animator with the same controller.
    /// </summary>
    [Fact]
    public void Animator_transition_loaded_from_a_save_continues_where_it_was_saved()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Door").Bool("Open");
        var body = controller.Layer("Body");
        // The double speed makes seconds and normalised time differ, so mixing up the two units
        // would change the results below.
        var closed = body.State("Closed").Speed(2f);
        var open = body.State("Open");
        closed.To(open).When("Open").Over(0.8f);
        var animator = Play(controller);
        animator.SetBool(NameHash.Of("Open"), true);
        // The first frame starts the transition and the second advances it. Its duration is
        // counted in the time of the state being left: 0.1 seconds at speed 2 is 0.2 of 0.8, hence
        // 0.25.
        game.StepFrames(1, Tenth);
        game.StepFrames(1, Tenth);
        Assert.Equal(0.25f, animator.GetTransitionProgress(0), 3);
        // Records what a save contains: the current state, and the remaining time of the transition to the next one.
        PlayingState present = animator.GetCurrentState(0), next = animator.GetNextState(0);
        var transition = Assert.Single(controller.GetTransitions(0),
            transition => transition.NameHash == animator.GetTransitionNameHash(0));
        // Dividing by the speed turns the remainder into real seconds: 0.75 * 0.8 / 2 = 0.3.
        var rest = (1f - animator.GetTransitionProgress(0)) * transition.duration / present.Speed;
        Assert.Equal(0.3f, rest, 5);

        // Restores the recorded state in the same way as loading a save does: sets the current state while the animator is stopped, and
        // starts the transition one frame later.
        var loaded = Play(controller);
        loaded.Speed = 0f;
        loaded.Play(present.NameHash, 0, present.NormalizedTime);
        Assert.Equal(present, loaded.GetCurrentState(0));
        // At speed 0 a frame must leave the restored state exactly as it was, or the transition
        // would begin from a later position than the saved one.
        game.StepFrames(1, Tenth);
        Assert.Equal(present, loaded.GetCurrentState(0));
        // CrossFade takes its duration in seconds and is not scaled by the speed of Closed. Two
        // frames use 0.2 of the 0.3 seconds, and the third, slightly longer one finishes it. With
        // scaling, the transition would be over after two frames.
        loaded.CrossFade(next.NameHash, rest, 0, next.NormalizedTime);
        loaded.Speed = 1f;
        Assert.Equal(next, loaded.GetNextState(0));
        game.StepFrames(2, Tenth);
        Assert.True(loaded.IsInTransition(0));
        game.StepFrames(1, Tenth + 0.001);
        Assert.True(loaded.GetCurrentState(0).Is("Open"));
        Assert.False(loaded.IsInTransition(0));
    }

    /// <summary>
    /// At a time scale of 0 no animation time passes, but a state set by Play must still be entered
    /// and its pose written to the transforms.
    /// </summary>
    [Fact]
    public void Pose_loaded_from_a_save_is_visible_even_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var controller = new AnimatorController("Door").Bool("Open");
        var body = controller.Layer("Body");
        // The transition to Ajar is a trap: its condition becomes true in the same frame in which
        // Play leaves Closed. The request must win, so Ajar may not appear in the diary.
        body.State("Closed", new AnimationClip("Closed", 1f).Move("Wing", (0f, default))).To(body.State("Ajar")).When("Open");
        body.State("Open",
            new AnimationClip("Open",
                1f) { tracks = { new TransformTrack { path = "Wing", blend = KeyBlend.Linear,
                    positions = [new VectorKey(0f, default), new VectorKey(1f, Vector3.Up)] } } });
        var animator = Play(controller, "Wing");
        game.StepFrames(1, Tenth);
        diary.Take();

        Time.Scale = 0f;
        animator.Play(NameHash.Of("Open"), 0, 0.5f);
        animator.SetBool(NameHash.Of("Open"), true);
        game.StepFrames(3, Tenth);
        Assert.Equal("-Closed, +Open", diary.Take());
        // The track raises Wing linearly from 0 to 1 within a second, so its height equals the
        // normalised time: 0.5 while paused, then 0.6 after one frame at normal scale.
        Assert.Equal(0.5f, animator.Transform.GetChild(0).LocalPosition.y, 3);
        Assert.Equal(0.5f, animator.GetCurrentState(0).NormalizedTime);
        Time.Scale = 1f;
        game.StepFrames(1, Tenth);
        Assert.Equal(0.6f, animator.Transform.GetChild(0).LocalPosition.y, 3);
    }

    /// <summary>
    /// Deactivation must neither exit the state nor enter its machine again later, and parameters
    /// set meanwhile must take effect on return. The loop repeats this to show that no callbacks
    /// pile up or get lost.
    /// </summary>
    [Fact]
    public void Reactivated_animator_continues_in_the_state_in_which_it_was_deactivated()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var controller = new AnimatorController("Rat").Bool("Awake");
        var body = controller.Layer("Body");
        var asleep = body.State("Asleep");
        var awake = body.State("Awake");
        asleep.To(awake).When("Awake");
        awake.To(asleep).When("Awake", false);
        var animator = Play(controller);
        game.StepFrames(1, Tenth);
        for (var use = 0; use < 3; use++)
        {
            diary.Take();
            animator.SetBool(NameHash.Of("Awake"), true);
            // Two frames are needed per change of state: one enters the new state, the next exits
            // the old one.
            game.StepFrames(2, Tenth);
            Assert.Equal("+Awake, -Asleep", diary.Take());
            animator.Object.SetActive(false);
            game.StepFrames(2, Tenth);
            animator.SetBool(NameHash.Of("Awake"), false);
            Assert.True(animator.GetCurrentState(0).Is("Awake"));
            // Reads the lines without taking them, to show that neither the deactivation nor the
            // frames spent inactive produced a callback.
            Assert.Empty(diary.Lines);
            animator.Object.SetActive(true);
            game.StepFrames(2, Tenth);
            Assert.Equal("+Asleep, -Awake", diary.Take());
        }

        diary.Take();
        // Destroying disables the behaviours of the layer and its states in the order of their
        // creation, including Asleep and Awake alike, and sends no exit callback for the current
        // state.
        animator.Object.Destroy();
        game.StepFrames(1, Tenth);
        Assert.Equal("xBody, xAsleep, xAwake", diary.Take());
    }

    /// <summary>
    /// Each deed happens inside the exit callback of Idle, in the middle of the animator's own
    /// frame. The expected texts show what may still follow: nothing after switching off, the
    /// disabling of all behaviours after destruction, and a normal change back after a replay.
    /// </summary>
    [Theory]
    [InlineData("destroy", "+A, -Idle, xBody, xIdle, xA, xB")]
    [InlineData("switch off", "+A, -Idle")]
    [InlineData("replay", "+A, -Idle, -A, +Idle")]
    [InlineData("throw", "+A, -Idle")]
    public void Animator_can_be_deactivated_or_destroyed_in_its_own_callback(string deed, string expected)
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var controller = new AnimatorController("Rat").Trigger("Go");
        var body = controller.Layer("Body");
        var idle = body.State("Idle");
        idle.To(body.State("A")).When("Go");
        body.State("B");
        var animator = Play(controller);
        game.StepFrames(1, Tenth);
        diary.Take();
        animator.SetBool(NameHash.Of("Go"), true);
        diary.Heard = (heard, line) =>
        {
            if (line != "-Idle") return;
            // Cleared before the deed, so the handler acts only once and is not called again by
            // callbacks that the deed itself causes.
            diary.Heard = null;
            if (deed == "destroy") heard.Object.Destroy();
            if (deed == "switch off") heard.Object.SetActive(false);
            if (deed == "replay") heard.Play(NameHash.Of("Idle"));
            if (deed == "throw") throw new InvalidOperationException("This is a test exception.");
        };
        game.StepFrames(4, Tenth);
        Assert.Equal(expected, diary.Take());
        // An exception from a callback must end up in the log exactly once and not stop the game's
        // later frames. The diary adds its line before it calls the handler, so "-Idle" is
        // recorded in that case too.
        Assert.Equal(deed == "throw" ? 1 : 0, game.Log.Count);
    }

    [Fact]
    public void Animator_reactivated_in_its_own_callback_advances_only_once_per_frame()
    {
        using var game = new SteppedGame();
        using var diary = new Diary { WithUpdates = true };
        var controller = new AnimatorController("Rat");
        controller.Layer("Body").State("Idle");
        Play(controller);
        // Unlike in the previous test the handler stays in place, so the animator is switched off
        // and on during each callback. This must neither enter the state again nor register the
        // animator for a second update: two frames give 0.1 and 0.2.
        diary.Heard = (heard, _) =>
        {
            heard.Object.SetActive(false);
            heard.Object.SetActive(true);
        };
        game.StepFrames(2, Tenth);
        Assert.Equal("[Body, +Idle, Idle 0.1, Idle 0.2", diary.Take());
    }

    /// <summary>
    /// One second of real time at scale 0.5 is half a second of game time. Normal and Physics
    /// follow the game time and stand still at scale 0, while Unscaled reaches 1 regardless.
    /// </summary>
    [Theory]
    [InlineData(AnimatorUpdateMode.Normal, 0.5f, 0.5f)]
    [InlineData(AnimatorUpdateMode.Normal, 0f, 0f)]
    [InlineData(AnimatorUpdateMode.Physics, 0.5f, 0.5f)]
    [InlineData(AnimatorUpdateMode.Physics, 0f, 0f)]
    [InlineData(AnimatorUpdateMode.Unscaled, 0.5f, 1f)]
    [InlineData(AnimatorUpdateMode.Unscaled, 0f, 1f)]
    public void Animator_can_follow_game_time_or_real_time(AnimatorUpdateMode mode, float scale, float expected)
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Door");
        controller.Layer("Body").State("Idle");
        var animator = Play(controller);
        animator.UpdateMode = mode;
        Time.Scale = scale;
        game.Step(1);
        // The tolerance accepts a small difference at the ends of the second, for example from
        // 0.479 to 0.521 where 0.5 is expected.
        Assert.Equal(expected, animator.GetCurrentState(0).NormalizedTime, 0.021f);
    }

    /// <summary>
    /// The speed turns invalid once the transition has begun. At -1 it must still finish while the
    /// speed stays negative.
    /// </summary>
    [Theory]
    [InlineData(-1f)]
    [InlineData(float.NaN)]
    public void Animator_transition_ends_even_if_the_animation_speed_is_invalid(float speed)
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Rat").Trigger("Go");
        var body = controller.Layer("Body");
        body.State("Idle").To(body.State("Run")).When("Go").Over(0.2f);
        var animator = Play(controller);
        animator.SetBool(NameHash.Of("Go"), true);
        game.StepFrames(1, Tenth);
        animator.Speed = speed;
        game.StepFrames(3, Tenth);
        // For NaN the animator gets a valid speed back and has to recover. Had NaN entered the
        // transition's stored time, every later comparison with its end would be false and Run
        // would never become current.
        if (float.IsNaN(speed)) animator.Speed = 1f;
        game.StepFrames(3, Tenth);
        Assert.True(animator.GetCurrentState(0).Is("Run"));
    }

    /// <summary>
    /// A transition normally advances with the state being left, and that state has speed 0 here.
    /// It must finish nevertheless, or the character would hang between the two states.
    /// </summary>
    [Fact]
    public void Hit_animation_starts_even_if_the_current_animation_is_stopped()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var controller = new AnimatorController("Hero").Float("MoveFactor", 1f).Trigger("Hit");
        var body = controller.Layer("Body");
        var locomotion = body.State("Locomotion").SpeedBy("MoveFactor");
        var hit = body.State("Hit");
        body.FromAny(hit).When("Hit").Over(0.2f);
        hit.To(locomotion).After(0.9f).Over(0.1f);
        var animator = Play(controller);
        game.StepFrames(1, Tenth);
        diary.Take();
        animator.SetFloat(NameHash.Of("MoveFactor"), 0f);
        animator.SetBool(NameHash.Of("Hit"), true);
        // 1.5 seconds cover the way into Hit, its playing up to 0.9 and the way back.
        game.StepFrames(15, Tenth);
        Assert.Equal("+Hit, -Locomotion, +Locomotion, -Hit", diary.Take());
        // Locomotion has been entered anew and its factor is still 0, so it remains at its very
        // beginning.
        Assert.Equal(0f, animator.GetCurrentState(0).NormalizedTime);
    }

    /// <summary>
    /// A boolean is not used up like a trigger, so the condition of the transition from any state
    /// holds in all 20 frames. Dead must not be entered again, neither during the transition of 0.3
    /// seconds nor after its end.
    /// </summary>
    [Fact]
    public void Death_animation_does_not_restart_while_the_character_is_dead()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var controller = new AnimatorController("Spider").Bool("Alive", true);
        var body = controller.Layer("Body");
        body.State("Idle");
        body.FromAny(body.State("Dead")).When("Alive", false).Over(0.3f);
        var animator = Play(controller);
        game.StepFrames(1, Tenth);
        diary.Take();
        animator.SetBool(NameHash.Of("Alive"), false);
        game.StepFrames(20, Tenth);
        Assert.Equal("+Dead, -Idle", diary.Take());
    }

    /// <summary>
    /// The trigger may be reset only after each layer has seen it; resetting it at the first
    /// transition would leave Arms in Idle. A trigger that no transition uses, like Other, stays
    /// set.
    /// </summary>
    [Fact]
    public void Animator_trigger_starts_transitions_on_all_layers()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Hero").Trigger("Wave").Trigger("Other");
        foreach (var name in new[] { "Body", "Arms" })
        {
            var layer = controller.Layer(name);
            layer.State("Idle").To(layer.State("Waving")).When("Wave");
        }

        var animator = Play(controller);
        animator.SetBool(NameHash.Of("Wave"), true);
        animator.SetBool(NameHash.Of("Other"), true);
        game.StepFrames(2, Tenth);
        Assert.True(animator.GetCurrentState(0).Is("Waving"));
        Assert.True(animator.GetCurrentState(1).Is("Arms.Waving"));
        Assert.False(animator.GetBool(NameHash.Of("Wave")));
        Assert.True(animator.GetBool(NameHash.Of("Other")));
    }

    [Fact]
    public void Parameters_and_states_of_an_inactive_animator_can_be_read()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Hero").Float("Speed", 0.5f).Integer("Idle", 3).Bool("Armed", true).Trigger("Hit");
        controller.Layer("Body").State("Locomotion");
        controller.Layer("Arms").Weight(0.25f).State("Nothing");
        var holder = new SceneObject("Hero");
        // Deactivated before the animator is added, so the component has not been active when its
        // values are read. They must come from the controller's defaults.
        holder.SetActive(false);
        var animator = holder.Add<Animator>();
        animator.Controller = controller;

        Assert.Equal(0.5f, animator.GetFloat(NameHash.Of("Speed")));
        Assert.Equal(3, animator.GetInteger(NameHash.Of("Idle")));
        Assert.True(animator.GetBool(NameHash.Of("Armed")));
        Assert.Equal(1, animator.GetLayerIndex("Arms"));
        Assert.Equal(0.25f, animator.GetLayerWeight(1));
        Assert.Equal(-2089788878, animator.GetCurrentState(0).NameHash);
        Assert.True(animator.HasState(0, NameHash.Of("Body.Locomotion")));
        Assert.Empty(game.Log);

        // Failed requests return zero or do nothing, and are logged: a boolean read as a number,
        // an unknown parameter and an unknown state. The repeated request for 12345 adds no line
        // of its own, so four calls give three.
        Assert.Equal(0f, animator.GetFloat(NameHash.Of("Armed")));
        Assert.Equal(0, animator.GetInteger(12345));
        Assert.Equal(0, animator.GetInteger(12345));
        animator.Play(NameHash.Of("Flying"));
        Assert.Equal(3, game.Log.Count);
        Assert.True(animator.GetCurrentState(0).Is("Locomotion"));

        // Layers that don't exist must have neither a weight nor a state: the third of two layers, one with an unknown name, and any layer
        // without a controller.
        foreach (var (asked, layer) in new[]
        {
            (animator, 2), (animator, animator.GetLayerIndex("Legs")), (new SceneObject("Nobody").Add<Animator>(), 0)
        })
        {
            asked.SetLayerWeight(layer, 1f);
            Assert.Equal((0f, 0, false), (asked.GetLayerWeight(layer), asked.GetCurrentState(layer).NameHash, asked.IsInTransition(layer)));
        }

        // With damping, the value approaches its target exponentially: the distance of 0.5 shrinks
        // by exp(-0.1 / 0.1), which gives about 0.816. A damping time of 0 sets the target at
        // once.
        animator.SetFloat(NameHash.Of("Speed"), 1f, 0.1f, 0.1f);
        Assert.Equal(1f - 0.5f * MathF.Exp(-1f), animator.GetFloat(NameHash.Of("Speed")), 5);
        animator.SetFloat(NameHash.Of("Speed"), 2f, 0f, 0.1f);
        Assert.Equal(2f, animator.GetFloat(NameHash.Of("Speed")));
    }

    [Fact]
    public void Animator_parameters_whose_names_have_the_same_hash_cause_an_error()
    {
        using var game = new SteppedGame();
        // These two parameter names have the same hash.
        var controller = new AnimatorController("Twins").Bool("plumless").Bool("buckeroo");
        controller.Layer("Body").State("Idle");
        // Loading alone performs the check, so no animator is needed. It reports the clash in a
        // single message that names the parameter.
        controller.OnLoaded();
        Assert.Contains("plumless", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    /// <summary>
    /// Compares the stored controller by its hashes first and then by its behaviour, with one run
    /// for each of the two controllers.
    /// </summary>
    [Fact]
    public void Animator_controller_restored_from_JSON_behaves_like_the_original()
    {
        using var game = new SteppedGame();
        using var diary = new Diary();
        var original = new AnimatorController("Hero").Float("Speed", 0.5f).Integer("Idle", 3).Trigger("Strike");
        var body = original.Layer("Body");
        var locomotion = body.State("Locomotion").SpeedBy("Speed");
        var fight = body.Machine("Fight");
        fight.State("Miss");
        fight.State("Attack01").Speed(2f).Named("Attack");
        // Needed because Miss was added first and would otherwise be the state in which the
        // machine starts.
        fight.StartsWith("Attack01");
        // At half speed Locomotion reaches 0.1 after 0.2 seconds, and the duration of 0.25 takes
        // 0.5 seconds, so the change is complete within the single second played below.
        locomotion.To(fight).When("Strike").WhenAbove("Speed", 0.4f).After(0.1f).Over(0.25f);
        original.Layer("Arms").Weight(0.5f).Moves("Arm").State("Nothing");

        var stored = FieldJson.Write(original);
        var loaded = FieldJson.Read<AnimatorController>(stored);
        loaded.OnLoaded();
        Assert.Equal(original.GetDefaultStates(), loaded.GetDefaultStates());
        Assert.Equal(Assert.Single(original.GetTransitions(0)).NameHash, Assert.Single(loaded.GetTransitions(0)).NameHash);
        var stories = new string[2];
        for (var i = 0; i < 2; i++)
        {
            var animator = Play(i == 0 ? original : loaded);
            Assert.Equal(0.5f, animator.GetLayerWeight(1));
            Assert.Equal(3, animator.GetInteger(animator.Parameters[1].NameHash));
            animator.SetBool(NameHash.Of("Strike"), true);
            game.Step(1, Tenth);
            // Both runs write to the same diary, so the first animator must be silent before the
            // second one starts.
            animator.Object.SetActive(false);
            stories[i] = diary.Take();
        }

        Assert.Equal("[Body, +Locomotion, [Arms, +Nothing, [Fight, +Attack, +Attack01, -Locomotion", stories[0]);
        Assert.Equal(stories[0], stories[1]);
    }

    /// <summary>
    /// The controller holds one ChoosesIdle as a pattern, and each animator must work with its own
    /// instance that keeps the configured choice of 2.
    /// </summary>
    [Fact]
    public void Animators_with_the_same_controller_do_not_share_state_behaviours()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Companion").Integer("IdleID").Trigger("Wait");
        var body = controller.Layer("Body");
        var locomotion = body.State("Locomotion");
        var idles = body.Machine("Idles");
        idles.With(new ChoosesIdle { choice = 2 });
        var choosing = idles.State("Choosing");
        // The machine's enter callback must set IdleID before these conditions are checked, since
        // the choice made there decides which idle state follows.
        for (var i = 0; i < 3; i++) choosing.To(idles.State($"Idle{i}")).WhenEqual("IdleID", i);
        locomotion.To(idles).When("Wait");
        Animator animator = Play(controller), other = Play(controller);
        animator.SetBool(NameHash.Of("Wait"), true);
        game.StepFrames(3, Tenth);
        Assert.True(animator.GetCurrentState(0).Is("Idle2"));
        Assert.True(other.GetCurrentState(0).Is("Locomotion"));
        // Only behaviours of this type are counted, because the core library adds others when it is loaded.
        Assert.Equal(1, Assert.Single(animator.Behaviours.OfType<ChoosesIdle>()).Choices);
        Assert.Equal(0, Assert.Single(other.Behaviours.OfType<ChoosesIdle>()).Choices);
    }

    /// <summary>
    /// Creates an active object with an animator, named after the controller. The children are
    /// attached before the controller is assigned, so that clip tracks can find them by name.
    /// Nothing is played until the game is stepped.
    /// </summary>
    private static Animator Play(AnimatorController controller, params ReadOnlySpan<string> children)
    {
        var holder = new SceneObject(controller.Name);
        foreach (var child in children) new SceneObject(child).Transform.SetParent(holder.Transform);
        var animator = holder.Add<Animator>();
        animator.Controller = controller;
        return animator;
    }

    private sealed class ChoosesIdle : AnimatorBehaviour
    {
        public int choice;
        public int Choices { get; private set; }

        /// <summary>
        /// Runs once per entry into the machine, so Choices tells how often this instance, and no
        /// other, was used.
        /// </summary>
        protected internal override void OnMachineEnter(Animator animator)
        {
            animator.SetInteger(NameHash.Of("IdleID"), choice);
            Choices++;
        }
    }
}
