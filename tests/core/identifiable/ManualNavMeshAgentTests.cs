/*
 * Checks that a ManualNavMeshAgent steers a character to its destination, both in an open hall and
 * along a narrow bent path. MakeWalker builds the ground and the character, the test sets a
 * destination, and the Legs component then calls Move once per frame until the agent reports
 * arrival.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ManualNavMeshAgentTests
{
    [Fact]
    public void Character_turns_towards_its_path_and_reaches_the_destination()
    {
        using var game = new SteppedGame();
        var walker = MakeWalker(game, static builder => builder.Walk("Hall", 0, new Vector3(0f, 0f, 0f), new Vector3(0f, 0f, 20f),
            new Vector3(20f, 0f, 20f), new Vector3(20f, 0f, 0f)), new Vector3(2f, 0f, 2f));
        walker.Agent.StoppingDistance = 0.2f;
        // The destination lies about 83 degrees to the side of the starting direction. At 360
        // degrees per second the turn takes some 0.23 seconds, so it is still under way after the
        // first 0.1.
        walker.Agent.RotationSpeed = 360f;
        Assert.True(walker.Agent.SetDestination(new Vector3(10f, 0f, 3f)));
        game.Step(0.1);
        // The agent only moves in the direction that it faces, so it walks on along z while it turns.
        Assert.True(walker.Transform.Position.z > 2f);
        game.Step(6.0);
        Assert.True(walker.Agent.IsDestinationReached, $"{walker.Transform.Position}");
    }

    [Fact]
    public void Slowly_turning_character_stays_on_a_narrow_path()
    {
        using var game = new SteppedGame();
        var walker = MakeWalker(game, static builder =>
        {
            builder.Walk("There", 0, new Vector3(0f, 0f, 0f), new Vector3(0f, 0f, 8f), new Vector3(1f, 0f, 8f), new Vector3(1f, 0f, 0f));
            // Joins the first strip at its far end to form an L. The corner at (1, 0, 7) lies
            // partway along the first strip's long edge, so the two share only a part of it.
            builder.Walk("Aside", 0, new Vector3(1f, 0f, 7f), new Vector3(1f, 0f, 8f), new Vector3(9f, 0f, 8f), new Vector3(9f, 0f, 7f));
        }, new Vector3(0.5f, 0f, 0.5f));
        walker.Agent.StoppingDistance = 0.2f;
        walker.Agent.RotationSpeed = 90f;
        Assert.True(walker.Agent.SetDestination(new Vector3(8.5f, 0f, 7.5f)));
        for (var i = 0; i < 600 && !walker.Agent.IsDestinationReached; i++)
        {
            game.StepFrames(1);
            var at = walker.Transform.Position;
            // Checked each frame: the character must be in one strip or the other, give or take
            // 0.01. A quarter turn takes a full second at this speed, so walking on unchecked
            // through the corner would carry it past z = 8.
            Assert.True(at.x > -0.01f && at.z < 8.01f && (at.x < 1.01f || at.z > 6.99f), $"{at}");
        }

        Assert.True(walker.Agent.IsDestinationReached, $"{walker.Transform.Position}");
    }

    private static Legs MakeWalker(SteppedGame game, Action<NavigationMeshBuilder> ground, Vector3 at)
    {
        var walker = game.Build(() =>
        {
            var builder = new NavigationMeshBuilder();
            ground(builder);
            new SceneObject("Walkable").Add<NavigationMesh>().Triangles = builder.Build();
            var made = new SceneObject("Walker").Add<Legs>();
            made.Transform.Position = at;
            made.Agent.navMeshAgent = made.Object.Add<NavigationAgent>();
            made.Agent.controlledTransform = made.Object.Add<ControlledTransform>();
            return made;
        });
        game.StepFrames(2);
        return walker;
    }

    private sealed class Legs : Component
    {
        /// <summary>
        /// The first access adds the agent and later ones find the same component, so MakeWalker
        /// can set its fields without adding it first.
        /// </summary>
        public ManualNavMeshAgent Agent => Object.Get<ManualNavMeshAgent>() ?? Object.Add<ManualNavMeshAgent>();

        protected override void OnFrame()
        {
            if (!Agent.IsDestinationReached) Agent.Move();
        }
    }
}
