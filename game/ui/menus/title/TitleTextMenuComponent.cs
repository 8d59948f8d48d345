/*
 * Shows a localized title and refits its background to it, once at the start and again whenever
 * the language changes.
 */
using Engine;

public sealed class TitleTextMenuComponent : Component
{
    public Localization LOCALIZATION_titleText;
    public TextElement? textUI;

    /// <summary>Adapts the width of the background to the text.</summary>
    public ScaleByText? imageRescaler;

    public void SetText()
    {
        // The text must be set before the background is resized, because the background's width
        // follows it.
        if (textUI.Exists()) textUI.Text = LocalizationManager.Get(LOCALIZATION_titleText);
        imageRescaler.OrNull()?.Resize();
    }

    protected override void OnReset()
    {
        textUI ??= GetInChildren<TextElement>(includeInactive: true);
        imageRescaler ??= GetInChildren<ScaleByText>(includeInactive: true);
    }

    protected override void OnStart()
    {
        if (!textUI.Exists())
        {
            // With no text element there is nothing to translate, so the object is hidden and
            // never subscribes.
            Object.SetActive(false);
            return;
        }

        LocalizationManager.OnLanguageChanged += SetText;
        SetText();
    }
}
