namespace Engine;

/// <summary>A visual effect that is updated in every frame.</summary>
internal interface IFrameEffect
{
    void Advance(float delta);
}
