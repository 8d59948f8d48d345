using Engine;

public sealed class CompanionNavigation : Component
{
    public void Warp(Vector3? offset = null)
    {
    }
}
