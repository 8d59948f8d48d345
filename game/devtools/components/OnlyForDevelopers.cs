using Engine;

/// <summary>Hides its object from players.</summary>
public sealed class OnlyForDevelopers : Component
{
    protected override void OnStart()
    {
        if (!DeveloperCheats.AreAllowed) Object.SetActive(false);
    }
}
