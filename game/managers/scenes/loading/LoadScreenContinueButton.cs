/*
 * Prompts the player to continue once the next level is ready, then hides the prompt again.
 * LoadScreen calls Activate after the map has waited its frames; from then on, OnFrame checks
 * SceneManager.IsConfirmed and calls Deactivate at the first confirmation. The two flags allow one
 * such pass, since nothing here resets them.
 */
using Engine;

/// <summary>Shows the button for continuing when the level is ready.</summary>
public sealed class LoadScreenContinueButton : Component
{
    /// <summary>Shows the button at 1 and hides it at 0.</summary>
    public TInterpolator interpolator = null!;

    public SceneObject? effectsContainer;
    public ControlledAudioSourceClip? buttonAppearAudioClip;
    public ControlledAudioSourceClip? buttonDisappearAudioClip;
    public Vibration? continueVibration;
    public float continueVibrationDuration = 1f;

    private SceneObject? button;
    private bool initialized;
    private bool isDeactivating;

    public void Activate()
    {
        buttonAppearAudioClip.SafePlay();
        InputManager.Vibrate(continueVibration, continueVibrationDuration, PlayDirection.Forward);
        effectsContainer.OrNull()?.SetActive(false);
        InputManager.BindingSourceTypeChanged += HandleBindingSourceTypeChanged;
        SetButton();
        interpolator.SetTarget(1f);
        // Deactivating the object and activating it again restarts its effects.
        effectsContainer.OrNull()?.SetActive(true);
        initialized = true;
    }

    public void Deactivate()
    {
        isDeactivating = true;
        interpolator.SetTarget(0f);
    }

    public void SetButton()
    {
        // The old hint goes back to the pool before a new one is fetched, because this runs again
        // whenever the input device type changes.
        if (button.Exists()) PoolManager.Free(button);
        button = ButtonHintUtility.GetButtonHint(InputManager.MenuAction.Select);
        button?.Transform.SetParent(Transform, keepWorldPlacement: false);
    }

    protected override void OnFrame()
    {
        if (!initialized || isDeactivating || !SceneManager.IsConfirmed) return;
        Deactivate();
        buttonDisappearAudioClip.SafePlay();
    }

    /// <summary>
    /// This also works if Activate never ran, since removing a handler that was never added does
    /// nothing.
    /// </summary>
    protected override void OnDestroyed() => InputManager.BindingSourceTypeChanged -= HandleBindingSourceTypeChanged;

    private void HandleBindingSourceTypeChanged(BindingSourceType source) => SetButton();
}
