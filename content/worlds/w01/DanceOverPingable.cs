using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>The dance is over: whichever spider still fights climbs up its thread.</summary>
public sealed class DanceOverPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        var spiders = SpiderManager.Instance.ActiveSpiders;
        for (var i = spiders.Count - 1; i >= 0; i--)
        {
            var spider = spiders[i];
            spider.Escape();
            SpiderManager.Instance.DeactivateSpider(spider, CombatExitType.Escape);
        }
    }
}
