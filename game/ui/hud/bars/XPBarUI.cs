using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The gauge for the hero's experience. Its height changes with that of the health gauge.</summary>
public sealed class XPBarUI : BarUI
{
    public HealthBarUI HPBar = null!;

    /// <summary>Seconds for which the liquid glows when the hero gains experience.</summary>
    public float liquidGlowDuration = 0.5f;

    /// <summary>Additional height compared with the health gauge, in hearts.</summary>
    public float OffsetFromHPBar;

    /// <summary>Hides the gauge once no further heart can be gained.</summary>
    public CanvasGroup? group;

    /// <summary>The point from which steam rises when a heart is added.</summary>
    public Transform? steamExitScreenTransform;

    private readonly SafeAction xpMaxChanged = new();

    /// <summary>Raised when the gauge shows a new maximum.</summary>
    public event Action XPMaxChanged
    {
        add => xpMaxChanged.Subscribe(value);
        remove => xpMaxChanged.Unsubscribe(value);
    }

    private static PlayerHealth? Player => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Health : null;

    public override void HandleValueChange(int newValue)
    {
        base.HandleValueChange(newValue);
        if (LastValue < newValue) SetFluidGlow(liquidGlowDuration);
    }

    public override void HandleMaxValueChange(int newMaxValue)
    {
        base.HandleMaxValueChange(newMaxValue);
        group.OrNull()?.Alpha = newMaxValue == int.MaxValue ? 0f : 1f;
        if (Player is { } player) HandleValueChange(player.XP);
    }

    public override void RefreshAppearance()
    {
        if (Player is { } player) HandleMaxValueChange(player.XPNeededForNextLevel);
        xpMaxChanged.Invoke();
    }

    protected override void InheritedCreationStep() => HPBar.OnSectionsRebuilt += HandleHealthBarChange;

    protected override void HookupEvents()
    {
        if (Player is not { } player) return;
        player.BaublesChanged += HandleValueChange;
        player.OnPreLoadState += HandlePreLoad;
    }

    protected override void HandlePostLoad()
    {
        if (Player is not { } player)
        {
            Object.SetActive(false);
            return;
        }

        base.HandlePostLoad();
        HandleMaxValueChange(player.XPNeededForNextLevel);
        HandleValueChange(player.XP);
        initialized = true;
        HandleHealthBarChange(HPBar.InternalValue, HPBar.MaxValue);
    }

    protected override void OnFrame() => UpdateGauge();

    private void HandleHealthBarChange(float health, float maxHealth)
    {
        SetupSectionsByHeight(HPBar.ValueToHeight(OffsetFromHPBar + maxHealth, fromGaugeAnchor: false)
            - cachedRectTransform.AnchoredPosition.y);
        // The gauge has been resized, so the liquid must move to a different height, although the value is the same.
        StartGaugeAnimation();
        SetFluidGlow(2f * liquidGlowDuration);
    }
}
