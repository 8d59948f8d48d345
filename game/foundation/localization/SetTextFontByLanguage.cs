using System;
using Engine;

/// <summary>Keeps a text in the fonts of the player's language.</summary>
public sealed class SetTextFontByLanguage : Component
{
    public TextElement text = null!;
    public TextType type;
    public TextStyle style;

    /// <summary>For words from elsewhere, which may come in another language: their first letter tells which way they run.</summary>
    public bool runsByItself;

    private int lastRequest;

    public void SetFontByLanguage() => SetFontByLanguage(LocalizationManager.Language);

    /// <summary>The text is hidden until its font is there. Without it, it is shown in the old one:
    /// anything is better than no text.</summary>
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
            this.Error("The text keeps its font: {0}", error.Message);
            // A later request will show it.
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
