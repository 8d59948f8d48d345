using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W01;

/// <summary>The dance is over: whichever spider still fights climbs up its thread, and so does whoever comes down later.</summary>
public sealed class DanceOverPingable : StatelessPingable
{
    private bool isOver;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => isOver = true;

    protected override void OnFrame()
    {
        if (!isOver) return;
        var spiders = SpiderManager.Instance.ActiveSpiders;
        for (var i = spiders.Count - 1; i >= 0; i--)
        {
            var spider = spiders[i];
            spider.Escape();
            SpiderManager.Instance.DeactivateSpider(spider, CombatExitType.Escape);
        }
    }
}
