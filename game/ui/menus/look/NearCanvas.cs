using Engine;

/// <summary>Enlarges a canvas on small screens that are held close to the eyes, such as phones.</summary>
public sealed class NearCanvas : Component
{
    public const float Scale = 1.25f;

    protected override void OnCreated()
    {
        if (!MobileManager.IsTablet && MobileManager.PhysicalScreenHeight > 0f) Get<Canvas>()!.ReferenceHeight /= Scale;
    }
}
