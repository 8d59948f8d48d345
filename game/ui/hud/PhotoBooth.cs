using Engine;

/// <summary>Lets the player frame a picture of the level.</summary>
public sealed class PhotoBooth : Component
{
    public void CloseBooth()
    {
    }
}
