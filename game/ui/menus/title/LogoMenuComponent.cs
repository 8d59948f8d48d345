using System.Collections;
using Engine;

/// <summary>The title. After a moment, it asks the player to press any button, which moves the title away.</summary>
public sealed class LogoMenuComponent : NavigationMenuComponent
{
    // Slightly more than 0, because the interpolator would otherwise report its arrival in the first step.
    private const float JustBegun = 0.0001f;

    public float initialWaitTime = 2f;
    public bool canAdvance;

    /// <summary>Moves the title away when it moves to 1.</summary>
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

    /// <summary>Called when the menu behind the title is ready. Starts the wait until the player can continue.</summary>
    public void ActivateCanAdvaceWaitTimer() => t = initialWaitTime;

    /// <summary>Moves the title away. Returns false if it is too early.</summary>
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
