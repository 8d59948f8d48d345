public sealed partial class SpiderSpawnPingable
{
    /// <summary>A spider of this spawner, and the index of its template.</summary>
    private readonly record struct ActiveSpider(int Index, Spider Spider);
}
