using System.Collections.Generic;

namespace Engine;

/// <summary>Updates all navigation agents and provides the circles that they avoid.</summary>
internal static class NavigationAgents
{
    private static readonly List<NavigationAgent> agents = [];
    private static readonly List<NavigationObstacle> obstacles = [];

    static NavigationAgents() => CleanStart.Register(static () =>
    {
        agents.Clear();
        obstacles.Clear();
    });

    public static void Add(NavigationAgent agent) => agents.Add(agent);
    public static void Remove(NavigationAgent agent) => agents.Remove(agent);
    public static void Add(NavigationObstacle obstacle) => obstacles.Add(obstacle);
    public static void Remove(NavigationObstacle obstacle) => obstacles.Remove(obstacle);

    /// <summary>Moves all agents at the start of each physics step.</summary>
    public static void Step()
    {
        for (var i = 0; i < agents.Count; i++) agents[i].Advance(Time.Delta);
    }

    /// <summary>Collects the circles that an agent's path must avoid: obstacles and, if requested, other moving agents.</summary>
    public static void Collect(NavigationAgent agent, bool withAgents, PathObstacles circles)
    {
        circles.Clear();
        foreach (var obstacle in obstacles)
            if (obstacle.Radius > 0f && !ReferenceEquals(obstacle.Object, agent.Object))
                circles.Add(obstacle.Transform.Position, obstacle.Radius + agent.Radius);
        if (!withAgents) return;
        foreach (var other in agents)
            if (!ReferenceEquals(other, agent) && other.IsWalking) circles.Add(other.NextPosition, other.Radius + agent.Radius);
    }
}
