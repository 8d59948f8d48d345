using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>When pinged with true, spawns as many hearts as the hero has lost; with false, makes all remaining hearts fly to him.</summary>
public sealed class HeartsReturnPingable : StatelessPingable
{
    public OrbSpawnPingable hearts = null!;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.boolParameter)
        {
            if (PlayerManager.Health is { } health) hearts.Spawn(health.maxHealth - health.Health);
            return;
        }

        var lying = new List<HealthOrb>();
        SceneObject.FindAll(lying);
        foreach (var heart in lying) heart.FlyToHero();
    }
}
