using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Shows what the buttons currently do: the name of the nearest object, a row for using it, and a row for the inventory.</summary>
public sealed class ButtonHint : Component
{
    /// <summary>Progress at which a row starts to become visible. Before that, the row only grows to its full height.</summary>
    public const float VISIBILITY_START = 0.5f;
    public const float VISIBILITY_END = 1f;
    public const float SCALE_START = 0f;
    public const float SCALE_END = 0.5f;

    public ControlledAudioSource? hintPopAudioSource;

    /// <summary>Backgrounds that adapt their width to their text.</summary>
    public ScaleByText[] textScalers = [];

    public SubtitleContainer? subtitles;

    /// <summary>Tween that makes room for subtitles when its value changes to 1.</summary>
    public TInterpolator? subtitleAccomodationInterpolation;

    public float fadeInDuration = 0.18f;
    public float fadeOutDuration = 0.18f;

    private readonly Row title = new();
    private readonly Row use = new();
    private readonly Row useItem = new();
    private HintInfo hintInfo;
    private Interactable? popPlayedForInteractable;

    public float TargetSize => useItem.Target + use.Target;
    public float CurrentSize => useItem.T + use.T;

    private static Interactable? Nearest => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Interact?.NearestInteractable : null;

    public static (float Scale, float Visibility) GetScaleAndVisibility(float t) =>
        (Math.Clamp((t - SCALE_START) / (SCALE_END - SCALE_START), 0f, 1f),
            Math.Clamp((t - VISIBILITY_START) / (VISIBILITY_END - VISIBILITY_START), 0f, 1f));

    /// <summary>Shows a hint. The titles are text ids.</summary>
    /// <param name="force">Whether to change the hint without fading.</param>
    public void SetHint(ButtonHintType hint, string interactTitle, string useItemTitle, string useTitle, bool force) =>
        SetHint(new HintInfo(hint, interactTitle, useItemTitle, useTitle), force);

    public void SetHint(HintInfo info, bool force)
    {
        if (info != hintInfo)
        {
            UpdateButtons();
            if (Nearest is null) popPlayedForInteractable = null;
            hintInfo = info;
            title.Target = (info.hint & ButtonHintType.Title) != 0 ? 1f : 0f;
            useItem.Target = (info.hint & ButtonHintType.UseItem) != 0 ? 1f : 0f;
            use.Target = (info.hint & ButtonHintType.Use) != 0 ? 1f : 0f;
            UpdateTitles();
        }

        if (!force) return;
        foreach (var row in (ReadOnlySpan<Row>)[title, useItem, use]) row.T = row.Target;
        ApplyVisibility();
    }

    /// <summary>Updates the icons for the current input device.</summary>
    public void UpdateButtons()
    {
        use.SetSign(ButtonHintUtility.GetButtonHint(InputManager.GameAction.Use));
        useItem.SetSign(ButtonHintUtility.GetButtonHint(InputManager.GameAction.OpenInventory));
    }

    protected override void OnCreated()
    {
        title.Find(this, "TitleHintContent", "Title", null);
        use.Find(this, "UseHintContent", "UseHintTitle", "UseButton");
        useItem.Find(this, "UseItemHintContent", "UseItemHintTitle", "UseItemButton");
        title.Say("");
        use.Say("");
        ApplyVisibility();
    }

    protected override void OnStart()
    {
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
        InputManager.InputDeviceChanged += HandleInputDevice;
        SaveManager.Configuration.GameActionSet.OnValueSaved += HandleBindings;
        LocalizationManager.OnLanguageChanged += UpdateTitles;
        if (subtitles.Exists()) subtitles.OnSubtitleStateChanged += MakeRoom;
    }

    protected override void OnFrame()
    {
        var isDone = title.Step(fadeInDuration, fadeOutDuration) & useItem.Step(fadeInDuration, fadeOutDuration) & use.Step(fadeInDuration,
            fadeOutDuration);
        if (isDone && title.Target + TargetSize > 0f && Nearest is { } nearest && !ReferenceEquals(nearest, popPlayedForInteractable))
        {
            popPlayedForInteractable = nearest;
            if (hintPopAudioSource.Exists()) hintPopAudioSource.Play();
        }

        ApplyVisibility();
    }

    private void ApplyVisibility()
    {
        title.Show();
        useItem.Show();
        use.Show();
    }

    private void UpdateTitles()
    {
        if (title.Target > 0f) title.Say(LocalizationManager.Get(hintInfo.interactTitle));
        if (useItem.Target > 0f) useItem.Say(LocalizationManager.Get(hintInfo.useItemTitle));
        if (use.Target > 0f) use.Say(LocalizationManager.Get(hintInfo.useTitle));
        foreach (var scaler in textScalers) scaler.Resize();
    }

    private void HandleBindingSourceType(BindingSourceType type) => UpdateButtons();
    private void HandleInputDevice(InputDevice? device) => UpdateButtons();
    private void HandleBindings(string bindings) => UpdateButtons();
    private void MakeRoom(bool areShown) => subtitleAccomodationInterpolation.OrNull()?.SetTarget(areShown ? 1f : 0f);

    /// <summary>The content of the hint. All titles are text ids.</summary>
    public readonly record struct HintInfo(ButtonHintType hint, string interactTitle, string useItemTitle, string useTitle)
    {
        public override string ToString() => hint.ToString();
    }

    /// <summary>A row of the hint, which fades independently of the others.</summary>
    private sealed class Row
    {
        private CanvasGroup? group;
        private LayoutElement? layout;
        private TextElement? text;
        private Transform? sign;
        private float height;
        private float shown = -1f;

        public float T { get; set; }
        public float Target { get; set; }

        public void Find(Component panel, string content, string words, string? button)
        {
            var row = panel.FindChildWithName(content);
            (group, layout, text) = (row?.Get<CanvasGroup>(), row?.Get<LayoutElement>(),
                panel.FindChildWithName(words)?.Get<TextElement>());
            height = layout?.PreferredHeight ?? 0f;
            if (button is not null) sign = panel.FindChildWithName(button);
        }

        public void Say(string words) => text.OrNull()?.Text = words;

        public bool Step(float fadeIn, float fadeOut) =>
            (T = Fading.Step(T, Target, Target > 0f ? fadeIn : fadeOut, Time.UnscaledDelta)) == Target;

        public void Show()
        {
            if (shown == T) return;
            shown = T;
            var (scale, visibility) = GetScaleAndVisibility(T);
            group.OrNull()?.Alpha = visibility;
            // Only rows with an icon change their height while they appear or disappear. The title row has no icon and keeps its height.
            if (sign is null) return;
            layout.OrNull()?.PreferredHeight = scale * height;
            // An invisible row must not take up space next to the other row.
            layout.OrNull()?.Object.SetActive(T > 0f);
        }

        /// <summary>Replaces the row's icon and returns the previous one to the pool. With null, the previous one stays.</summary>
        public void SetSign(SceneObject? art)
        {
            if (art is null || sign is not { IsDestroyed: false }) return;
            for (var i = sign.ChildCount - 1; i >= 0; i--) PoolManager.Free(sign.GetChild(i).Object);
            art.Transform.SetParent(sign, keepWorldPlacement: false);
        }
    }
}
