using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ControlledAnimatorTests
{
    private const double Frame = 0.05;
    private static readonly int Idle = NameHash.Of("Idle");
    private static readonly int Attack = NameHash.Of("Attack");
    private static readonly int Strike = NameHash.Of("Strike");
    private static readonly int Speed = NameHash.Of("Speed");
    private static readonly int Mood = NameHash.Of("Mood");
    private static readonly int Added = NameHash.Of("Added");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Animator_transition_continues_after_loading(bool sceneIsReloaded)
    {
        using var game = new SteppedGame();
        var fighter = game.Build(MakeFighter);
        game.StepFrames(2, Frame);
        fighter.SetFloat(Speed, 0.5f);
        fighter.SetInteger(Mood, 3);
        fighter.SetTrigger(Strike);
        // The transition begins in the first of these frames and lasts 0.4 s.
        game.StepFrames(3, Frame);
        Assert.Equal(0.25f, fighter.animator!.GetTransitionProgress(0), 1e-4f);
        var saved = SavedState.Of(fighter);
        var unbroken = Watch(game, fighter);

        if (sceneIsReloaded) fighter = game.Build(MakeFighter);
        game.StepFrames(2, Frame);
        saved.LoadInto(fighter);
        Assert.Equal(0.3f, fighter.Crossfades.Single().duration, 1e-4f);
        Assert.Equal(saved.Bytes, SavedState.Of(fighter).Bytes);
        // The state is also saved and loaded in the middle of the remaining transition.
        game.StepFrames(2, Frame);
        SavedState.Of(fighter).LoadInto(fighter);
        Assert.Equal(0.2f, fighter.Crossfades.Single().duration, 1e-4f);
        saved.LoadInto(fighter);
        Assert.Equal(unbroken, Watch(game, fighter));
        Assert.Equal(0.5f, fighter.GetFloat(Speed));
        Assert.Equal(3, fighter.GetInteger(Mood));
        Assert.False(fighter.GetBool(Strike));
    }

    [Theory]
    [InlineData(ParameterKind.Float)]
    [InlineData(ParameterKind.Integer)]
    [InlineData(ParameterKind.Bool)]
    public void Animator_parameter_missing_from_a_save_keeps_its_default_value(ParameterKind kind)
    {
        using var game = new SteppedGame();
        var fighter = game.Build(MakeFighter);
        fighter.SetInteger(Mood, 3);
        SavedState alone = SavedState.Of(fighter), inEnemy = SaveInEnemy(fighter);

        fighter = game.Build(() => MakeFighter(kind));
        Set(0);
        alone.LoadInto(fighter);
        Assert.Equal((3, 1), (fighter.GetInteger(Mood), Get()));
        Set(0);
        LoadInEnemy(inEnemy, fighter);
        Assert.Equal((3, 1), (fighter.GetInteger(Mood), Get()));

        // Saves of the newer build contain the parameter.
        Set(0);
        inEnemy = SaveInEnemy(fighter);
        Set(1);
        LoadInEnemy(inEnemy, fighter);
        Assert.Equal((3, 0), (fighter.GetInteger(Mood), Get()));
        Assert.Empty(game.Log);

        int Get() => kind switch
        {
            ParameterKind.Float => (int)fighter.GetFloat(Added),
            ParameterKind.Integer => fighter.GetInteger(Added),
            _ => fighter.GetBool(Added) ? 1 : 0,
        };

        void Set(int value)
        {
            if (kind == ParameterKind.Float) fighter.SetFloat(Added, value);
            else if (kind == ParameterKind.Integer) fighter.SetInteger(Added, value);
            else fighter.SetBool(Added, value != 0);
        }
    }

    [Fact]
    public void Animator_changes_made_right_after_loading_are_not_undone()
    {
        using var game = new SteppedGame();
        var fighter = game.Build(MakeFighter);
        game.StepFrames(1, Frame);
        fighter.SetInteger(Mood, 3);
        var saved = SavedState.Of(fighter);
        fighter.SetInteger(Mood, 5);
        saved.LoadInto(fighter);
        Assert.Equal(3, fighter.GetInteger(Mood));
        fighter.SetTrigger(Strike);
        fighter.SetFloat(Speed, 2f);
        game.StepFrames(2, Frame);
        Assert.True(fighter.animator!.IsInTransition(0));
        Assert.Equal((3, 2f), (fighter.GetInteger(Mood), fighter.GetFloat(Speed)));
    }

    [Fact]
    public void Invalid_values_in_a_saved_animator_are_ignored()
    {
        using var game = new SteppedGame();
        var fighter = game.Build(MakeFighter);
        game.StepFrames(1, Frame);
        SavedState.Write(writer =>
        {
            writer.Write(1f);
            writer.Write(Idle);
            writer.Write(0.5f);
            writer.Write(true);
            writer.Write(1.7f);
            writer.Write(Attack);
            writer.Write(0f);
            writer.Write(0.25f);
            writer.Write(12345);
            writer.Write(0f);
            writer.Write(false);
            writer.Write(float.NaN);
            writer.Write(7);
            writer.Write(false);
        }).LoadInto(fighter);
        Assert.Equal(1f, fighter.Crossfades.Single().duration);
        game.StepFrames(1, Frame);
        Assert.Single(game.Log, entry => entry.Message == $"Attempted setting {Speed} to NaN.");
        Assert.Equal(1f, fighter.GetFloat(Speed));
        Assert.Equal(7, fighter.GetInteger(Mood));
        Assert.Equal(0.25f, fighter.GetLayerWeight(1));
    }

    [Fact]
    public void Animator_reports_each_state_change_once()
    {
        using var game = new SteppedGame();
        var fighter = game.Build(MakeFighter);
        var heard = new List<(int, int, int)>();
        fighter.OnAnimatorStateChanged += (layer, from, to) => heard.Add((layer, from, to));
        game.StepFrames(3, Frame);
        Assert.Empty(heard);
        fighter.SetTrigger(Strike);
        game.StepFrames(15, Frame);
        Assert.Equal([(0, Idle, Attack)], heard);
    }

    [Fact]
    public void Resetting_an_animator_restores_its_initial_states_and_parameters()
    {
        using var game = new SteppedGame();
        var fighter = game.Build(MakeFighter);
        game.StepFrames(1, Frame);
        fighter.SetFloat(Speed, 4f);
        fighter.SetLayerWeight(9, 1f);
        fighter.CrossFade(Attack, 0f, 0, 0f);
        game.StepFrames(2, Frame);
        Assert.True(fighter.IsCurrentState("Attack", 0));
        fighter.DoReset();
        Assert.True(fighter.IsCurrentState("Idle", 0));
        Assert.Equal(1f, fighter.GetFloat(Speed));
        Assert.Equal(0f, fighter.GetLayerWeight(9));
        Assert.True(fighter.HasParameter(Strike));
        Assert.False(fighter.HasParameter(Idle));
        Assert.Null(fighter.ErrorCheck(null));
    }

    // Records what the player sees in the next frames: the current state and its progress.
    private static List<(int, int, int)> Watch(SteppedGame game, ControlledAnimator fighter)
    {
        var seen = new List<(int, int, int)>();
        // Starts with half a frame, so that no state ends exactly with a frame, where rounding errors would affect the result.
        game.StepFrames(1, Frame * 0.5);
        for (var i = 0; i < 12; i++)
        {
            game.StepFrames(1, Frame);
            var state = fighter.animator!.GetCurrentState(0);
            var next = fighter.animator.GetNextState(0);
            seen.Add((state.NameHash, next.NameHash, (int)(state.NormalizedTime * 1000f + 0.5f)));
        }

        return seen;
    }

    /// <summary>An enemy saves its animator together with its own values. The first of them can have the type of a parameter.</summary>
    private static SavedState SaveInEnemy(ControlledAnimator fighter) => SavedState.Write(writer =>
    {
        fighter.GetState(writer);
        writer.Write(7);
        writer.Write(0.5f);
    });

    private static void LoadInEnemy(SavedState saved, ControlledAnimator fighter)
    {
        var reader = new MemoryStreamStateReader(saved.Bytes);
        fighter.SetState(reader, SaveValueType.Int, SaveValueType.Float);
        Assert.Equal((7, 0.5f), (reader.ReadInt32(), reader.ReadSingle()));
    }

    private static ControlledAnimator MakeFighter() => MakeFighter(added: null);

    private static ControlledAnimator MakeFighter(ParameterKind? added)
    {
        var controller = new AnimatorController("Fighter").Float("Speed", 1f).Integer("Mood").Trigger("Strike");
        if (added is { } kind) controller.parameters.Add(new ControllerParameter { name = "Added", kind = kind, defaultValue = 1.0 });
        var body = controller.Layer("Body");
        var idle = body.State("Idle");
        idle.To(body.State("Attack")).When("Strike").Over(0.4f);
        controller.Layer("Face").Weight(0.5f).State("Calm");
        var fighter = new SceneObject("Fighter");
        fighter.Add<Animator>().Controller = controller;
        var controlled = fighter.Add<ControlledAnimator>();
        controlled.animator = fighter.Get<Animator>();
        controlled.Identifier = 6;
        return controlled;
    }
}
