using System;
using Engine;

/// <summary>Keeps what lies below it off the edges that a screen may not show: notches, round corners, old televisions.</summary>
public sealed class SafeZone : Component
{
    public const float MIN_OVERSCAN = 0.03f;
    public const float MAX_OVERSCAN = 0.25f;

    /// <summary>Outlines the zone while the player chooses it.</summary>
    public CanvasGroup? safeZoneVisualizer;

    private RectTransform rectTransform = null!;
    private float currentSize = MIN_OVERSCAN;
    private Rect currentSafeArea;
    private Vector2 currentScreen;

    /// <summary>The share of the screen that stays free on each side, in hundredths.</summary>
    public void SetSize(float percent)
    {
        currentSize = Math.Clamp(percent / 100f, MIN_OVERSCAN, MAX_OVERSCAN);
        Apply();
    }

    /// <summary>Pixels of the screen that nothing covers.</summary>
    public void SetSize(Rect safeArea)
    {
        currentSafeArea = safeArea;
        Apply();
    }

    protected override void OnStart()
    {
        if (Transform is not RectTransform area)
        {
            this.Error("SafeZone is on a non-UI element");
            Object.SetActive(false);
            return;
        }

        rectTransform = area;
        currentSafeArea = Display.SafeArea;
        var overscan = SaveManager.Configuration.OverscanSafeZone;
        overscan.OnValueChanged += SetSize;
        SetSize(overscan.Value);
    }

    protected override void OnFrame()
    {
        if (Display.SafeArea != currentSafeArea || currentScreen.x != Display.Width || currentScreen.y != Display.Height)
            SetSize(Display.SafeArea);
    }

    /// <summary>Whichever of both asks for more counts, on each side.</summary>
    private void Apply()
    {
        currentScreen = new Vector2(Display.Width, Display.Height);
        rectTransform.AnchorMin = new Vector2(Inside(currentSafeArea.x / currentScreen.x), Inside(currentSafeArea.y / currentScreen.y));
        rectTransform.AnchorMax = new Vector2(Inside(currentSafeArea.XMax / currentScreen.x),
            Inside(currentSafeArea.YMax / currentScreen.y));
    }

    private float Inside(float share) => Math.Clamp(share, currentSize, 1f - currentSize);
}
