using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class CharacterModelTests : IDisposable
{
    private readonly SteppedGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("Hero",
        "Locomotion Idle Attack01 Attack02 AttackFinal ChargeAttackReady ChargeAttack Dodge Repelled SwordSheathed "
        + "SwordUnsheathed JumpStart JumpAir JumpEnd Slide Push GetHit Death "
        + "TurnHandle Grab Kick FastKick Shove InteractHigh SwordPickup Knock",
        "LocomotionSpeed:Float LocomotionSpeedMultiplier:Float IdleState:Integer IdleEnter:Trigger IdleExit:Bool "
        + "JumpStart:Trigger JumpEnd:Trigger Slide:Bool AttackTrigger:Trigger AttackPressed:Bool DodgeStart:Trigger Repelled:Trigger "
        + "InteractState:Integer Interact:Bool Push:Bool PushSpeed:Float PushSpeedMultiplier:Float AutoWalk:Trigger "
        + "ChargeAttackTrigger:Trigger CanSpecialAttack:Bool BreakChargeAttack:Trigger SwordSheathed:Float "
        + "SwordSheath:Trigger SwordSheathBreak:Trigger SwordUnsheath:Trigger GetHit:Trigger")]
    [InlineData("Spider",
        "Frozen Spawn Locomotion SmallJump AttackJump WebAttack Hidden Weak RecoverFromWeak Knockback FlyToDeath Escape",
        "MoveForward:Float MoveRight:Float MoveFactor:Float Alive:Bool SmallJump:Trigger Land:Trigger AttackJump:Trigger "
        + "WebAttack:Bool Knockback:Trigger DanceMove:Bool Recover:Trigger SmallJumpSpeedMultiplier:Float Spawn:Trigger Dodge:Trigger "
        + "Weak:Bool Escape:Bool WebAttackDone:Trigger")]
    [InlineData("Rat",
        "Burrowed Surfacing Targeting WindUp Sneezing BeginDigging Burrowing Dead",
        "InCombat:Bool ReadyToSurface:Trigger Alive:Bool TargetDirection:Float TargetLocked:Trigger WindUp:Trigger "
        + "ForceBurrow:Trigger CanBurrow:Bool")]
    [InlineData("Tentacle", "Hidden Show Idle Attack Weak Hide Death",
        "Spawn:Trigger Attack:Trigger Hide:Trigger Show:Trigger Dead:Trigger Idle:Trigger")]
    [InlineData("Lamp", "Locomotion LookRound Yawn Talk",
        "LocomotionSpeed:Float LocomotionSpeedMultiplier:Float Idle:Trigger IdleState:Integer Talking:Bool")]
    [InlineData("TrainMan", "Idle Forward Backwards PickUp PutDown Folded",
        "LocomotionState:Float MovementSpeedFactor:Float MoveDirection:Integer Carry:Trigger Drop:Trigger PoweredOn:Bool "
        + "Wake:Trigger Shrug:Trigger")]
    [InlineData("Boss", "Hidden Hiding Landed Talk Sing CrushToStanding CrushToBack CrushVulnerable CrushGetUp FleeUp",
        "OnGround:Bool GroundState:Integer LandedState:Integer Struck:Trigger")]
    public void Character_has_all_animations_used_by_the_game(string figure, string states, string parameters)
    {
        var animator = game.Build(() => Make(figure)).Animator;
        Assert.Equal(parameters, string.Join(' ', animator.Parameters.Select(static parameter => $"{parameter.name}:{parameter.kind}")));
        var known = StatesOf(animator).ToDictionary(static state => state.State.name, static state => state.State);
        foreach (var state in states.Split(' '))
        {
            Assert.Contains(state, known);
            Assert.All(known[state].motion.points, static point => Assert.NotEmpty(point.clip.tracks));
            Assert.NotEmpty(known[state].motion.points);
        }
    }

    [Theory]
    [InlineData("AttackJump", 1.6666666f)]
    [InlineData("WebAttack", 1.0833334f)]
    [InlineData("SmallJump", 0.56666666f)]
    [InlineData("Knockback", 0.866f)]
    [InlineData("Escape", 2.3333333f)]
    public void Each_spider_animation_has_the_duration_that_the_game_expects(string state, float seconds)
    {
        var animator = game.Build(Foes.Spider).Animator;
        Assert.Equal(seconds, StatesOf(animator).Single(found => found.State.name == state).State.motion.points[0].clip.length, 4);
    }

    [Theory]
    [InlineData("Hero")]
    [InlineData("Spider")]
    [InlineData("Rat")]
    [InlineData("Tentacle")]
    [InlineData("Boss")]
    [InlineData("Lamp")]
    [InlineData("TrainMan")]
    public void Character_mesh_has_no_gaps_in_any_animation_pose(string name)
    {
        // Maximum length by which the skin may stretch; more for the boss, who is larger.
        var most = name == "Boss" ? 0.3f : 0.12f;
        var figure = game.Build(() => Make(name));
        var skin = figure.Skin.SharedMesh!;
        // The spider's thread is excluded, because it is meant to stretch.
        var thread = Array.FindIndex(figure.Skin.Bones, static bone => bone!.Name == "ThreadEnd");
        var twins = TwinsOf(skin);
        var posed = new Mesh();
        var faults = new List<string>();
        figure.Animator.Speed = 0f;
        foreach (var (layer, state) in StatesOf(figure.Animator))
        {
            if (state.motion.points.Count == 0) continue;
            figure.Animator.SetLayerWeight(layer, 1f);
            for (var i = 0; i <= 8; i++)
            {
                figure.Animator.Play(NameHash.Of(state.name), layer, i / 8f);
                game.StepFrames(1);
                figure.Skin.BakeMesh(posed);
                var (gap, stretch, at) = (0f, 0f, default(Vector3));
                foreach (var (one, other) in twins) gap = MathF.Max(gap, Vector3.Distance(posed.Vertices[one], posed.Vertices[other]));
                for (var corner = 0; corner < skin.VertexCount; corner++)
                {
                    var next = corner % 3 == 2 ? corner - 2 : corner + 1;
                    if (skin.BoneWeights[corner].bone0 == thread || skin.BoneWeights[next].bone0 == thread) continue;
                    var longer = Vector3.Distance(posed.Vertices[corner], posed.Vertices[next])
                        - Vector3.Distance(skin.Vertices[corner], skin.Vertices[next]);
                    if (longer > stretch) (stretch, at) = (longer, skin.Vertices[corner]);
                }

                if (gap > 0.002f || stretch > most) faults.Add($"{state.name} at {i}/8: a gap of {gap}, stretched by {stretch} at {at}");
            }
        }

        Assert.Empty(faults);
    }

    [Fact]
    public void Characters_look_the_same_after_being_loaded_from_an_asset_bundle()
    {
        var builder = new ContentBuilder();
        foreach (var name in (string[])["Hero", "Spider", "Rat", "Tentacle", "Boss"])
            builder.Bundle("figures").AddTemplate($"Figures/{name}", () => Make(name).Animator);
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        var bundle = Open("AssetBundles/figures");

        foreach (var name in (string[])["Hero", "Spider", "Rat", "Tentacle", "Boss"])
        {
            Mesh stored = new(), made = new();
            var copy = game.Build(() => bundle.Get<SceneObject>(name)!.Copy());
            game.Step(0.5);
            copy.GetInChildren<SkinnedRenderer>()!.BakeMesh(stored);
            var figure = game.Build(() => Make(name));
            game.Step(0.5);
            figure.Skin.BakeMesh(made);
            Assert.Equal(made.VertexCount, stored.VertexCount);
            for (var i = 0; i < made.VertexCount; i++)
                Assert.True(Vector3.Distance(made.Vertices[i], stored.Vertices[i]) < 0.001f,
                    $"{name} looks different at {made.Vertices[i]}");
        }

        Assert.Empty(game.Log);
    }

    private Bundle Open(string name)
    {
        var opening = PackagedData.OpenBundle(name);
        game.StepFrames(1);
        Assert.True(opening.IsCompletedSuccessfully);
        return opening.GetAwaiter().GetResult()!;
    }

    internal static Figure Make(string name) => name switch
    {
        "Hero" => Hero.Build(),
        "Spider" => Foes.Spider(),
        "Rat" => Foes.Rat(),
        "Tentacle" => Foes.Tentacle(),
        "Lamp" => Friends.Lamp(),
        "TrainMan" => Friends.TrainMan(),
        "Stoker" => Foes.Stoker(),
        _ => Foes.Boss(),
    };

    internal static IEnumerable<(int Layer, ControllerState State)> StatesOf(Animator animator)
    {
        var layers = animator.Controller!.layers;
        return layers.SelectMany((layer, index) => In(layer).Select(state => (index, state)));

        static IEnumerable<ControllerState> In(ControllerMachine machine) => machine.states.Concat(machine.machines.SelectMany(In));
    }

    /// <summary>Returns the pairs of vertices at the same position in the rest pose.</summary>
    private static List<(int, int)> TwinsOf(Mesh skin)
    {
        var first = new Dictionary<(int, int, int), int>();
        var twins = new List<(int, int)>();
        for (var i = 0; i < skin.VertexCount; i++)
        {
            var at = skin.Vertices[i] * 20000f;
            var place = ((int)MathF.Round(at.x), (int)MathF.Round(at.y), (int)MathF.Round(at.z));
            if (first.TryGetValue(place, out var other)) twins.Add((other, i));
            else first.Add(place, i);
        }

        return twins;
    }
}
