using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;

/// <summary>A row of hearts below the hero's feet, visible in combat and while a heart is missing.</summary>
public sealed partial class HealthIndicator : Component
{
    public ControlledAudioSource? healthbarFadeOutSound;

    /// <summary>Seconds for which the hearts stay visible when no longer needed.</summary>
    public float indicatorHangDelay = 1.5f;

    public float indicatorFadeInDuration = 0.18f;
    public ExtendedCurve indicatorFadeInCurve = new();
    public float indicatorFadeOutDuration = 0.18f;
    public ExtendedCurve indicatorFadeOutCurve = new();
    public float healthPieceFadeInDuration = 0.3f;
    public ExtendedCurve healthPieceFadeInCurve = new();
    public float healthPieceFadeOutDuration = 0.3f;
    public ExtendedCurve healthPieceFadeOutCurve = new();

    /// <summary>Makes the hearts flicker: the factor for the opacity of all hearts at each game time in seconds.</summary>
    public Curve? flickerCurve;

    private HealthPiece[] healthPieces = [];
    private RectTransform? row;

    /// <summary>The hero's maximum number of hearts.</summary>
    private int most;

    private CanvasGroup cachedCanvasGroup = null!;
    private float t;
    private float indicatorHideTime = float.NegativeInfinity;
    private float flickerFactor = 1f;
    private bool isFollowing;

    public float TargetT => Time.Now < indicatorHideTime ? 1f : 0f;
    public bool FullHealth => Array.TrueForAll(healthPieces[..most], static piece => piece.healthTargetT == 1f);
    public bool DisplayHealth => CombatManager.InCombat || !FullHealth;

    public void SetHealth(int health, bool force)
    {
        most = Math.Min(PlayerManager.Health.OrNull()?.maxHealth ?? healthPieces.Length, healthPieces.Length);
        // Keeps the row centred, regardless of the number of hearts.
        if (row.Exists() && row.GetChildren().FirstOrDefault() is RectTransform heart)
            row.AnchoredPosition = new Vector2((healthPieces.Length - most) * heart.SizeDelta.x / 2f, 0f);
        for (var i = 0; i < healthPieces.Length; i++)
        {
            var piece = healthPieces[i];
            piece.place.SetActive(i < most);
            if (!force && i < health && piece.healthTargetT == 0f) piece.audioSource.OrNull()?.Play();
            piece.healthTargetT = i < health ? 1f : 0f;
            if (force) piece.healthT = piece.healthTargetT;
        }

        if (force) ShowPieces(0f);
        UpdateIndicatorHideTime(force);
    }

    public void HandleHealthChanged(int health) => SetHealth(health, force: false);

    public void HandlePostLoad()
    {
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Health is { } health) SetHealth(health.Health, force: true);
    }

    public void UpdateIndicatorHideTime(bool force)
    {
        indicatorHideTime = DisplayHealth ? float.PositiveInfinity : force ? Time.Now : Time.Now + indicatorHangDelay;
        if (!force) return;
        t = TargetT;
        ShowIndicator(0f);
    }

    protected override void OnCreated()
    {
        cachedCanvasGroup = Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();
        if (this.FindChildWithName(nameof(HealthIndicator)) is { } found)
        {
            row = found as RectTransform;
            healthPieces = [.. found.GetChildren().OrderBy(static part => part.Name, StringComparer.InvariantCulture)
                .Select(static part => new HealthPiece(part))];
        }

        most = healthPieces.Length;
    }

    protected override void OnStart()
    {
        CombatManager.CombatChanged += HandleCombatChanged;
        SaveManager.OnPostLoad += HandlePostLoad;
        FollowPlayer();
    }

    protected override void OnFrame()
    {
        if (!isFollowing) FollowPlayer();
        flickerFactor = flickerCurve?.Evaluate(Time.Now) ?? 1f;
        ShowPieces(Time.Delta);
        ShowIndicator(Time.Delta);
    }

    /// <summary>Subscribes to the hero's health. Repeated, because the hero may be created after the HUD.</summary>
    private void FollowPlayer()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists || PlayerManager.Health is not { } health) return;
        isFollowing = true;
        health.HealthChanged += HandleHealthChanged;
        HandlePostLoad();
    }

    private void HandleCombatChanged(CombatChangedEventArgs change) => UpdateIndicatorHideTime(force: false);

    private void ShowPieces(float delta)
    {
        foreach (var piece in healthPieces)
        {
            var comes = piece.healthTargetT > 0f;
            piece.healthT = Fading.Step(piece.healthT, piece.healthTargetT, comes
                ? healthPieceFadeInDuration : healthPieceFadeOutDuration, delta);
            piece.canvasGroup.OrNull()?.Alpha = flickerFactor * (comes ? healthPieceFadeInCurve : healthPieceFadeOutCurve)
                .Get(piece.healthT);
        }
    }

    private void ShowIndicator(float delta)
    {
        var (before, target) = (t, TargetT);
        t = Fading.Step(t, target, target == 1f ? indicatorFadeInDuration : indicatorFadeOutDuration, delta);
        cachedCanvasGroup.Alpha = (target == 1f ? indicatorFadeInCurve : indicatorFadeOutCurve).Get(t);
        if (before >= 1f && t < before && healthbarFadeOutSound.Exists()) healthbarFadeOutSound.Play();
    }
}
