using System;
using Engine;
using AspectRatio = VimbrelConfiguration.AspectRatio;

/// <summary>Selects one of the aspect ratios for which the screen has resolutions. Another menu item selects the resolution.</summary>
public sealed class AspectRatioMenuComponent : SteppedMenuComponent
{
    private static readonly int RatioCount = Enum.GetValues<AspectRatio>().Length;

    public ConfigResolutionMenuComponent resolutionComponent = null!;
    public Localization LOCALIZATION_aspectRatioOther;

    private AspectRatio lastRatio;

    public override bool Dirty => false;
    public override bool DiffersFromDefaults => false;

    public override void ApplyConfig()
    {
    }

    public override void RevertToDefaults()
    {
    }

    public override void RevertToNonDirty()
    {
    }

    public override void Advance(bool right)
    {
        Advance(right ? 1 : -1);
        Sound(right);
    }

    /// <summary>
    /// Selects the next aspect ratio for which there are resolutions, or the previous one if <paramref name="toAdd"/> is negative. Returns
    /// false if there is none.
    /// </summary>
    public bool Advance(int toAdd)
    {
        if (!resolutionComponent.Exists()) return false;
        var ratio = (int)resolutionComponent.CurrentAspectRatio;
        for (var step = 1; step <= RatioCount; step++)
        {
            var next = (AspectRatio)(((ratio + toAdd * step) % RatioCount + RatioCount) % RatioCount);
            if (!resolutionComponent.HasRatio(next)) continue;
            resolutionComponent.CurrentAspectRatio = next;
            UpdateVisuals(false);
            return true;
        }

        return false;
    }

    public override void OnActivate()
    {
        if (!resolutionComponent.Exists())
        {
            this.Error("Missing reference to ConfigResolutionMenuComponent");
            Object.SetActive(false);
        }

        base.OnActivate();
        UpdateVisuals(false);
    }

    public override void UpdateVisuals(bool instant)
    {
        base.UpdateVisuals(instant);
        if (!resolutionComponent.Exists()) return;
        lastRatio = resolutionComponent.CurrentAspectRatio;
        if (selectionText.Exists()) selectionText.Text = LabelOf(lastRatio);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (resolutionComponent.Exists() && resolutionComponent.CurrentAspectRatio != lastRatio) UpdateVisuals(false);
    }

    private string LabelOf(AspectRatio ratio) => ratio switch
    {
        AspectRatio.Aspect4_3 => "4:3",
        AspectRatio.Aspect16_10 => "16:10",
        AspectRatio.Aspect16_9 => "16:9",
        AspectRatio.Aspect21_9 => "21:9",
        _ => LocalizationManager.Get(LOCALIZATION_aspectRatioOther),
    };
}
