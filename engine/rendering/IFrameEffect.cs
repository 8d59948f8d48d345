namespace Engine;

/// <summary>Something seen that changes by itself.</summary>
internal interface IFrameEffect
{
    void Advance(float delta);
}
