using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class EnemySaveTests
{
    private static readonly Vector3 Place = new(1f, 0f, 1f);

    /// <summary>A new animation often needs a new parameter. Players continue with saves that don't contain it yet.</summary>
    [Theory]
    [InlineData("Burrower")]
    [InlineData("Dancer")]
    [InlineData("Striker")]
    [InlineData("Toad")]
    public void Older_save_can_be_loaded_after_an_enemy_gains_animation_parameters(string name)
    {
        using var arena = new Arena();
        var saved = Snapshot.Write(Make(arena, name));
        var animator = arena.Template<Component>(name).GetInChildren<Animator>(includeInactive: true)!;
        var controller = animator.Controller!;
        foreach (var kind in (ParameterKind[])[ParameterKind.Float, ParameterKind.Integer, ParameterKind.Bool])
        {
            animator.Controller = new AnimatorController(controller.Name)
            {
                parameters = [.. controller.parameters, new ControllerParameter { name = "New", kind = kind }],
                layers = controller.layers,
            };
            Snapshot.Read(Make(arena, name), saved);
            arena.Game.Step(0.5);
            Assert.Empty(arena.Game.Log);
        }
    }

    private static IState Make(Arena arena, string name)
    {
        if (name == "Burrower") return arena.Unearth(Place);
        if (name == "Dancer") return arena.LetDown(name, Place);
        if (name == "Striker") return arena.Plant(5, Place);
        var toad = arena.Template<Creep>(name).Copy();
        toad.Identifier = 7;
        arena.Game.StepFrames(2);
        return toad;
    }
}
