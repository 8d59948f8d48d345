namespace Engine;

/// <summary>An image, sound or text that was decoded while the bundle was read.</summary>
internal sealed class StoredFile(string path, EngineObject content) : StoredAsset(path, content.GetType())
{
    protected override void Make() => Settle(content);
}
