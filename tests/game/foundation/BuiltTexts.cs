/*
 * Sets up a running game in which tests can watch texts and fonts follow the language. The
 * constructor fills the builder with fonts and texts, then launches the game and selects English.
 * Show then adds a text whose Line component fetches its translation, and Dispose ends the whole
 * content.
 */
using System;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests;

/// <summary>A game with two bundles of fonts and texts in three languages.</summary>
internal sealed class BuiltTexts : IDisposable
{
    private readonly BuiltGame content = new();

    public BuiltTexts()
    {
        // Chinese has a font for headers only and Arabic has none, so both need the default fonts
        // for the rest.
        var fonts = new LanguageToFonts
        {
            defaultFont = Fonts(Language.English, "latin", TextType.Header, TextType.Body),
            languages = [Fonts(Language.ChineseTraditional, "chinese", TextType.Header)],
        };
        var texts = new LanguageSource();
        foreach (var (language, start, intro) in ((string, string, string)[])[("English [en-US]", "Start", "Once upon a time"),
            ("Chinese (Traditional)", "開始", "從前"), ("Arabic", "ابدأ", "")])
        {
            texts.Set("Menu/START", language, start);
            texts.Set("INTRO", language, intro);
        }

        // Resources must be in the builder before Run and Launch, as the game starts from what was
        // built.
        content.Builder.Resources.Add(nameof(LanguageToFonts), fonts);
        content.Builder.Resources.Add(Translations.ResourcePath, texts);
        content.Run<PackagedDataHandlerSupplier>();
        content.Launch();
        content.Game.StepFrames(3);
        SaveManager.Configuration.Language.Value = Language.English;
    }

    public SteppedGame Game => content.Game;

    /// <summary>
    /// The identifier becomes the object's name, which Line uses as the key of the text, so it must
    /// be one like INTRO or Menu/START.
    /// </summary>
    public TextElement Show(string id, TextType type)
    {
        var text = new SceneObject(id, typeof(RectTransform)).Add<TextElement>();
        var follower = text.Object.Add<SetTextFontByLanguage>();
        (follower.text, follower.type) = (text, type);
        text.Object.Add<Line>();
        return text;
    }

    public void Dispose() => content.Dispose();

    /// <summary>
    /// Puts one font for each type into the bundle and returns the map that leads to them. Both
    /// sides must use the same name: chinese and Header give chinese-Header.
    /// </summary>
    private LanguageMap Fonts(Language language, string name, params TextType[] types)
    {
        foreach (var type in types)
            content.Builder.Bundle(name).Add($"{name}-{type}", new FontAsset($"{name}-{type}".ToLowerInvariant(), "NotoSans-Regular"));
        return new LanguageMap
        {
            language = language,
            bundleMapping = content.Map(name),
            fonts = Array.ConvertAll(types, type => new LanguageMap.Font { type = type, fontName = $"{name}-{type}" }),
        };
    }

    /// <summary>Component that shows the text whose identifier is the name of its object.</summary>
    private sealed class Line : Component
    {
        protected override void OnStart()
        {
            LocalizationManager.OnLanguageChanged += Show;
            // The event reports only later changes, so the current language needs this first call.
            Show();
        }

        private void Show() => Get<TextElement>()!.Text = LocalizationManager.Get(Name);
    }
}
