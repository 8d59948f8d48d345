using Engine;

/// <summary>Lets a camera with another shader take its object for something else.</summary>
public sealed class SetShaderTag : Component
{
    public string tagName = "";
    public string tagValue = "";

    protected override void OnStart() => Get<Renderer>()?.Material?.SetTag(tagName, tagValue);
}
