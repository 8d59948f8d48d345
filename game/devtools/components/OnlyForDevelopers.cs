using Engine;

/// <summary>Deactivates its object in builds for players.</summary>
public sealed class OnlyForDevelopers : Component
{
    protected override void OnStart()
    {
        if (!DeveloperCheats.AreAllowed) Object.SetActive(false);
    }
}
