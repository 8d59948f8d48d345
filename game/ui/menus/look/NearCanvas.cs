using Engine;

/// <summary>Everything on a canvas is larger on screens that are small and held close, as phones are.</summary>
public sealed class NearCanvas : Component
{
    public const float Scale = 1.25f;

    protected override void OnCreated()
    {
        if (!MobileManager.IsTablet && MobileManager.PhysicalScreenHeight > 0f) Get<Canvas>()!.ReferenceHeight /= Scale;
    }
}
