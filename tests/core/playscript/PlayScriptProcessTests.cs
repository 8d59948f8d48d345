/*
 * Checks how a PlayScriptProcess gets its names from the components in invokables, and when it
 * compiles its text again. The tests set code, then ask for the error, the type, the tree or the
 * value, which compiles the text on demand. Those with scene objects need a SteppedGame that lives
 * as long as the objects do. Sign is a small component that carries a process, so that copying can
 * be tested.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.PlayScript;
using QuenbyCore.Utility.PlayScript;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.PlayScript;

public sealed class PlayScriptProcessTests
{
    [Fact]
    public void Expression_cannot_use_variables_of_destroyed_objects()
    {
        using var game = new SteppedGame();
        var crate = new SceneObject("Crate").Add<ControlledTransform>();
        var fire = new SceneObject("Fire").Add<ControlledParticleSystem>();
        fire.particleSystem = fire.Object.Add<ParticleSystem>();
        var gone = new SceneObject("Gone").Add<ControlledProjector>();
        gone.Object.Destroy();
        game.StepFrames(1);
        // The null entry and the destroyed projector must be skipped without an error. The names
        // used here come from the two living components, Position from the crate and Is_Alive from
        // the fire.
        var process = new PlayScriptProcess { code = "Is_Alive ? Position * 2 : Local_Scale", invokables = [null, gone, crate, fire] };
        Assert.Equal("", process.GetError());
        Assert.Equal(PlayScriptValueType.Vector3, process.GetEvaluationType());
        crate.WarpPosition(new Vector3(1f, 2f, 3f));
        // This first evaluation also does the one-time work, so that the measurement below covers
        // a repeated call.
        Assert.Equal(new Vector3(2f, 4f, 6f), process.Evaluate().Vector3Value);
        // Components evaluate expressions in every frame, so this must not allocate memory.
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        process.Evaluate();
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());

        process.code = "Field_of_View";
        Assert.Equal("Environment does not contain identifier 'Field_of_View'", process.GetError());
        // Nothing has called AddCommon on this environment, and functions such as Sin aren't
        // available by themselves.
        process.code = "Sin(1)";
        Assert.Equal("Environment does not contain identifier 'Sin'", process.GetError());

        var position = process.Environment.Getgroup("Position")!.Single();
        Assert.Equal(("Invokable Target", PlayScriptValueType.Vector3), (position.Origin, position.ReturnType));
        Assert.StartsWith("Position of the transform in world space", position.Description, StringComparison.Ordinal);
        // A plain transform isn't accepted as a source of variables; the result is false instead
        // of an exception.
        Assert.False(process.Environment.AddInvokable(crate.Transform));
    }

    [Fact]
    public void Expression_is_recompiled_when_its_text_changes()
    {
        var process = new PlayScriptProcess { code = "1 + 1" };
        var tree = process.AST;
        Assert.Equal(2, process.Evaluate().Int32Value);
        Assert.Same(tree, process.AST);
        process.code = "1 + ";
        Assert.Throws<UnexpectedEndOfStreamException>(() => process.Evaluate());
        // The second call must fail like the first, and not fall back to the tree of "1 + 1" that
        // was compiled before.
        Assert.Throws<UnexpectedEndOfStreamException>(() => process.Evaluate());
        process.code = "3";
        Assert.Equal(3, process.Evaluate().Int32Value);

        // The error must disappear when the text is corrected.
        process.code = "4 + true";
        Assert.NotEmpty(process.GetError());
        process.code = "3";
        Assert.Equal(3, process.Evaluate().Int32Value);
    }

    [Fact]
    public void Expression_of_a_copied_component_uses_the_values_of_the_copy()
    {
        using var game = new SteppedGame();
        var sign = new SceneObject("Sign").Add<Sign>();
        sign.size.code = "Local_Scale * 2";
        sign.size.invokables = [sign.Object.Add<ControlledTransform>()];
        // The copied process must refer to the transform of the copy. The scale 3 then gives 6,
        // while the original keeps 1 * 2 = 2; a reference still pointing to the original would
        // give 2 for both.
        var copy = sign.Copy();
        copy.Transform.LocalScale = new Vector3(3f, 3f, 3f);
        Assert.Equal(new Vector3(6f, 6f, 6f), copy.size.Evaluate().Vector3Value);
        Assert.Equal(new Vector3(2f, 2f, 2f), sign.size.Evaluate().Vector3Value);
    }

    /// <summary>
    /// Spaces become underscores, a leading digit gets an underscore in front, and an empty name
    /// becomes a single one. Underscores, hyphens and non-ASCII letters of the display name are
    /// dropped, so "a_b-ö" ends up as "ab".
    /// </summary>
    [Theory]
    [InlineData("Is Alive", "Is_Alive")]
    [InlineData("3 Lights", "_3_Lights")]
    [InlineData("a_b-ö", "ab")]
    [InlineData("", "_")]
    public void Display_name_is_converted_to_a_valid_identifier(string name, string identifier) =>
        Assert.Equal(identifier, EnvironmentMemberInvoke<bool>.ToValidIdentifier(name));

    private sealed class Sign : Component
    {
        public PlayScriptProcess size = new();
    }
}
