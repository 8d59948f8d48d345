using Engine;

/// <summary>Sets a shader tag, so that cameras with a replacement shader draw this object differently.</summary>
public sealed class SetShaderTag : Component
{
    public string tagName = "";
    public string tagValue = "";

    protected override void OnStart() => Get<Renderer>()?.Material?.SetTag(tagName, tagValue);
}
