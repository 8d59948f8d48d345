/*
 * Fades in the localized name of the current scene and fades it out when its time is over.
 * ShowName sets the deadline, SetActivated picks the tween's target, and OnFrame hides the text
 * after the deadline. A pause or a loaded save hides it early.
 */
using Engine;

/// <summary>Shows a level's name for a moment.</summary>
public sealed class LevelTextUI : Component
{
    /// <summary>Tween that shows the name at 1 and hides it at 0.</summary>
    public TInterpolator textInterpolator = null!;
    public TextElement textBox = null!;
    public float defaultStayDuration = 3f;

    private float displayUntil;

    public void ShowName() => ShowName(defaultStayDuration);

    public void ShowName(float duration)
    {
        // Must precede SetActivated, which compares the current time with it: 3 seconds from time
        // 10 give a deadline of 13.
        displayUntil = Time.Now + duration;
        SetActivated(true);
    }

    public void SetActivated(bool state)
    {
        if (!state)
        {
            textInterpolator.SetTarget(0f);
            return;
        }

        Object.SetActive(true);
        var name = SceneManager.SceneName;
        textBox.Text = name.Length > 0 ? LocalizationManager.Get(name) : "";
        textInterpolator.SetTarget(Time.Now <= displayUntil && textBox.Text.Length > 0 ? 1f : 0f);
    }

    protected override void OnStart()
    {
        TimeManager.PauseStateChanged += HandlePause;
        SaveManager.OnPostLoad += Hide;
    }

    protected override void OnFrame()
    {
        if (Time.Now <= displayUntil) return;
        textInterpolator.SetTarget(0f);
        // The object stays active until the tween has reached 0, so that the fade-out remains
        // visible.
        if (textInterpolator.T == 0f) Object.SetActive(false);
    }

    private void HandlePause(bool paused)
    {
        if (paused) SetActivated(false);
    }

    private void Hide() => SetActivated(false);
}
