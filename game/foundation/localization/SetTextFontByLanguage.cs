using System;
using Engine;

/// <summary>Sets the font of a text element according to the player's language.</summary>
public sealed class SetTextFontByLanguage : Component
{
    public TextElement text = null!;
    public TextType type;
    public TextStyle style;

    /// <summary>
    /// Whether the first letter determines the text's direction. For texts from outside the game, which may be in another language.
    /// </summary>
    public bool runsByItself;

    private int lastRequest;

    public void SetFontByLanguage() => SetFontByLanguage(LocalizationManager.Language);

    /// <summary>
    /// Hides the text until its font is loaded. If that fails, the old font is kept, because any text is better than none.
    /// </summary>
    public async void SetFontByLanguage(Language language)
    {
        if (!text.Exists()) return;
        var request = ++lastRequest;
        text.Enabled = false;
        try
        {
            var (font, material) = await LocalizationManager.LanguageToFonts.GetFont(language, type, style);
            if (request != lastRequest || !text.Exists()) return;
            text.Font = font;
            if (!ReferenceEquals(text.Material, material)) text.Material = material;
        }
        catch (Exception error)
        {
            this.Error("The font of a text can't be changed: {0}", error.Message);
            // If there has been a newer request in the meantime, that request will set the font and show the text.
            if (request != lastRequest || !text.Exists()) return;
            text.Font ??= type == TextType.Header ? FontAsset.Header(FontScript.Latin) : FontAsset.Body(FontScript.Latin);
        }

        text.RightToLeft = !runsByItself && Locale.IsLanguageRightToLeft(language);
        text.Enabled = true;
    }

    protected override void OnReset() => text = Get<TextElement>()!;

    protected override void OnStart()
    {
        LocalizationManager.OnLanguageChanged += SetFontByLanguage;
        SetFontByLanguage();
    }
}
