using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Makes all tentacles disappear into the ground when pinged. Used after the stoker has been defeated.</summary>
public sealed class TentaclesSinkPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        var tentacles = new List<Ratacle>();
        SceneObject.FindAll(tentacles);
        var hides = new PingParameter { parameterType = PingParameterType.Bool, boolParameter = true };
        foreach (var tentacle in tentacles) tentacle.AppearPinged(this, hides);
    }
}
