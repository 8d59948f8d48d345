public sealed partial class SpiderSpawnPingable
{
    /// <summary>A spider of this spawner, and the template that it is a copy of.</summary>
    private readonly record struct ActiveSpider(int Index, Spider Spider);
}
