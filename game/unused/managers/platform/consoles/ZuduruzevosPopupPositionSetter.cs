using Engine;

namespace Platforms.Xbox;

/// <summary>Stores the position of a message that is shown only on one console.</summary>
public sealed class ZuduruzevosPopupPositionSetter : Component
{
    public RectTransform? rt;
}
