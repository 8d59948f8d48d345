using System.Collections;
using Engine;

/// <summary>The title. After a moment, it asks the player to press any button, which moves the title away.</summary>
public sealed class LogoMenuComponent : NavigationMenuComponent
{
    // Initial value of the logo's tween. Slightly more than 0, because the tween would otherwise report in its first step that it has
    // reached its target.
    private const float JustBegun = 0.0001f;

    public float initialWaitTime = 2f;
    public bool canAdvance;

    /// <summary>Tween that shows the title at 0 and moves it away at 1.</summary>
    public TInterpolator logoInterpolator = null!;

    public TInterpolator? introText;
    public TInterpolator? introButtonHint;

    private float t;

    public bool LogoFadeDone { get; set; }

    public bool CanAdvance
    {
        get => canAdvance;
        set
        {
            canAdvance = value;
            if (!value || Prompt is not { } prompt) return;
            prompt.Object.SetActive(true);
            prompt.SetTarget(1f);
        }
    }

    private TInterpolator? Prompt => (navigationType == Navigation.Any ? introText : introButtonHint).OrNull();

    /// <summary>Starts the short wait after which the player can leave the title. Called when the menu behind the title is ready.</summary>
    public void ActivateCanAdvaceWaitTimer() => t = initialWaitTime;

    /// <summary>Moves the title away. Returns false if the title can't be moved yet.</summary>
    public bool TryMoveLogo()
    {
        if (!canAdvance) return false;
        if (IsInteractable) StartRoutine(StartMoveLogo());
        return true;
    }

    public IEnumerator StartMoveLogo()
    {
        logoInterpolator.SetT(JustBegun);
        yield return Wait.FrameEnd;
        logoInterpolator.SetTarget(1f);
        Prompt?.SetTarget(0f);
    }

    public override void OnButtonClick()
    {
        if (!TryMoveLogo()) return;
        base.OnButtonClick();
        IsInteractable = false;
    }

    public override void OnActivate()
    {
        SetButtonText();
        logoInterpolator.OnStateChanged -= HandleLogoState;
        logoInterpolator.OnStateChanged += HandleLogoState;
    }

    /// <summary>Does nothing, because the menu doesn't show and hide the title like other items.</summary>
    public override void HandleNavigationEvent(Navigation type, bool active)
    {
    }

    /// <summary>Does nothing, because the title is an image.</summary>
    public override void SetButtonTextInternal(string text)
    {
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (t > 0f && (t -= Time.UnscaledDelta) <= 0f) CanAdvance = true;
        if (IsInteractable && InputManager.AnyMouseButtonWasPressed) OnButtonClick();
    }

    private void HandleLogoState(TInterpolator logo, TInterpolatorState state)
    {
        if (state is not (TInterpolatorState.MovingForward or TInterpolatorState.ForwardReached)) return;
        Prompt?.SetTarget(0f);
        LogoFadeDone = true;
    }
}
