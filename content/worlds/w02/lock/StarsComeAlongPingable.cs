using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Makes all experience stars fly to the hero when pinged, because the water will rise over them.</summary>
public sealed class StarsComeAlongPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        var stars = new List<XPOrb>();
        SceneObject.FindAll(stars);
        foreach (var star in stars) star.FlyToHero();
    }
}
