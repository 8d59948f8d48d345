using Engine;

/// <summary>Icon for saves in the cloud. Hides itself, because this build doesn't support them.</summary>
public sealed class CloudUI : Component
{
    protected override void OnStart() => Object.SetActive(false);
}
