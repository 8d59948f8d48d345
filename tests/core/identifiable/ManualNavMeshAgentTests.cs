using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ManualNavMeshAgentTests
{
    [Fact]
    public void A_walker_turns_to_its_way_and_gets_there()
    {
        using var game = new SteppedGame();
        var walker = game.Build(() =>
        {
            var builder = new NavigationMeshBuilder();
            builder.Walk("Hall", 0, new Vector3(0f, 0f, 0f), new Vector3(0f, 0f, 20f), new Vector3(20f, 0f, 20f), new Vector3(20f, 0f, 0f));
            new SceneObject("Walkable").Add<NavigationMesh>().Triangles = builder.Build();
            var made = new SceneObject("Walker").Add<Legs>();
            made.Transform.Position = new Vector3(2f, 0f, 2f);
            made.Agent.navMeshAgent = made.Object.Add<NavigationAgent>();
            made.Agent.controlledTransform = made.Object.Add<ControlledTransform>();
            return made;
        });
        game.StepFrames(2);
        walker.Agent.StoppingDistance = 0.2f;
        walker.Agent.RotationSpeed = 360f;
        Assert.True(walker.Agent.SetDestination(new Vector3(10f, 0f, 3f)));
        game.Step(0.1);
        // It never steps aside: it moves where it looks.
        Assert.True(walker.Transform.Position.z > 2f);
        game.Step(6.0);
        Assert.True(walker.Agent.IsDestinationReached, $"{walker.Transform.Position}");
    }

    private sealed class Legs : Component
    {
        public ManualNavMeshAgent Agent => Object.Get<ManualNavMeshAgent>() ?? Object.Add<ManualNavMeshAgent>();

        protected override void OnFrame()
        {
            if (!Agent.IsDestinationReached) Agent.Move();
        }
    }
}
