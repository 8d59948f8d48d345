/*
 * Checks that AnimatorParameterWrapper finds animator parameters by the names of an enum's members
 * and logs those it can't find. The enum declares Tail, which the controller lacks.
 */
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class AnimatorParameterTests
{
    /// <summary>
    /// The values are negative and have gaps, so they can't serve directly as positions in an
    /// array. 4 and -3 lie just outside their range.
    /// </summary>
    private enum Rat
    {
        Tail = -2,
        Speed = 1,
        Bite = 3,
    }

    [Fact]
    public void Missing_animator_parameters_are_reported_by_name()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Rat").Float("Speed").Trigger("Bite");
        controller.Layer("Body").State("Idle");
        var rat = new SceneObject("Rat");
        rat.Add<Animator>().Controller = controller;
        var animator = rat.Add<ControlledAnimator>();
        animator.animator = rat.Get<Animator>();

        var parameters = new AnimatorParameterWrapper<Rat>(animator);
        parameters.SetFloat(Rat.Speed, 0.5f);
        parameters.SetTrigger(Rat.Bite);
        Assert.Equal((0.5f, true), (animator.GetFloat(NameHash.Of("Speed")), parameters.GetBool(Rat.Bite)));
        parameters.ResetTrigger(Rat.Bite);
        // A trigger reads as a bool that stays true until it is reset; no frame passes here that
        // could consume it.
        Assert.False(parameters.GetBool(Rat.Bite));

        Assert.Equal(0, parameters.ToHash((Rat)4));
        Assert.Equal(0, parameters.ToHash((Rat)(-3)));
        // Tail is reported first although the test never uses it, so the wrapper looks for missing
        // parameters by itself.
        Assert.Equal(
            [$"{animator} does not have parameter Tail ({NameHash.Of("Tail")})", "Value 4 is not a valid parameter.",
                "Value -3 is not a valid parameter."],
            game.Log.Select(static entry => entry.Message));
    }
}
