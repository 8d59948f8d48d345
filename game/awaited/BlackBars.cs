using Engine;

public sealed class BlackBars : Component
{
    public float cover;
    public float lastTarget;

    public void SetCover(float cover, float targetT)
    {
    }
}
