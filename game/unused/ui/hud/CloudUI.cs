using Engine;

/// <summary>A sign for saves in the cloud, which this build hasn't got: it hides itself.</summary>
public sealed class CloudUI : Component
{
    protected override void OnStart() => Object.SetActive(false);
}
