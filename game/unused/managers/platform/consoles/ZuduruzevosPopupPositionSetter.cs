using Engine;

namespace Platforms.Xbox;

/// <summary>Keeps the place of a message that only that console shows.</summary>
public sealed class ZuduruzevosPopupPositionSetter : Component
{
    public RectTransform? rt;
}
