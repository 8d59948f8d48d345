using Engine;

public sealed class OnlyForDevelopers : Component
{
    protected override void OnStart()
    {
        if (!DeveloperCheats.AreAllowed) Object.SetActive(false);
    }
}
