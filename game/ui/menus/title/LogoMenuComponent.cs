using System.Collections;
using Engine;

/// <summary>The title: after a moment it says that any press will do, and a press pulls it away.</summary>
public sealed class LogoMenuComponent : NavigationMenuComponent
{
    // At 0 the tween would take the first step for its arrival.
    private const float JustBegun = 0.0001f;

    public float initialWaitTime = 2f;
    public bool canAdvance;

    /// <summary>1 has pulled the title away.</summary>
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

    /// <summary>The menu behind is ready; from here on the title waits its moment.</summary>
    public void ActivateCanAdvaceWaitTimer() => t = initialWaitTime;

    /// <summary>False while it is too early.</summary>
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

    /// <summary>The menu's items come and go without the title.</summary>
    public override void HandleNavigationEvent(Navigation type, bool active)
    {
    }

    /// <summary>The title is a picture.</summary>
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
