using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W01;

/// <summary>Ends the fight with the dancers when pinged: all spiders climb up their threads, including those that appear later.</summary>
public sealed class DanceOverPingable : StatelessPingable
{
    private bool isOver;

    protected override void OnStart()
    {
        base.OnStart();
        SaveManager.OnPreLoad += Begin;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => isOver = true;

    // After a return to a checkpoint, the dancers fight again.
    private void Begin() => isOver = false;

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
