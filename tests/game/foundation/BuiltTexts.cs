using System;
using System.IO;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests;

/// <summary>A game with two bundles of fonts and texts in three languages.</summary>
internal sealed class BuiltTexts : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vimbrel-texts-").FullName;

    public BuiltTexts()
    {
        var content = new ContentBuilder();
        var data = new AssetManagerData();
        var fonts = new LanguageToFonts
        {
            defaultFont = Fonts(content, data, Language.English, "latin", TextType.Header, TextType.Body),
            languages = [Fonts(content, data, Language.ChineseTraditional, "chinese", TextType.Header)],
        };
        var texts = new LanguageSource();
        foreach (var (language, start, intro) in ((string, string, string)[])[("English [en-US]", "Start", "Once upon a time"), ("Chinese (Traditional)", "開始", "從前"), ("Arabic", "ابدأ", "")])
        {
            texts.Set("Menu/START", language, start);
            texts.Set("INTRO", language, intro);
        }

        content.Resources.Add(AssetManagerData.DATA_RESOURCE_PATH, data);
        var steps = new AssetInitializerLoadOrder { Initializers = { new SerializedAssetInitializer(typeof(PackagedDataHandlerSupplier), true) } };
        content.Resources.Add(AssetInitializerLoadOrder.RESOURCES_PATH, new TextAsset(QuenbyJsonUtility.ToJson(steps)));
        content.Resources.Add(nameof(LanguageToFonts), fonts);
        content.Resources.Add(Translations.ResourcePath, texts);
        content.Write(folder);
        PackagedData.Initialize(folder);
        AssetManager.OnApplicationLaunch();
        Game.StepFrames(3);
        SaveManager.Configuration.Language.Value = Language.English;
    }

    public SteppedGame Game { get; } = new();

    public TextElement Show(string id, TextType type)
    {
        var text = new SceneObject(id, typeof(RectTransform)).Add<TextElement>();
        var follower = text.Object.Add<SetTextFontByLanguage>();
        (follower.text, follower.type) = (text, type);
        text.Object.Add<Line>();
        return text;
    }

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static LanguageMap Fonts(ContentBuilder content, AssetManagerData data, Language language, string name, params TextType[] types)
    {
        var mapping = new BundleMapping { fullName = name };
        mapping.inclusiveDependencies.Add(mapping);
        data.allBundles.Add(mapping);
        foreach (var type in types) content.Bundle(name).Add($"{name}-{type}", new FontAsset($"{name}-{type}".ToLowerInvariant(), "NotoSans-Regular"));
        return new LanguageMap
        {
            language = language,
            bundleMapping = mapping,
            fonts = Array.ConvertAll(types, type => new LanguageMap.Font { type = type, fontName = $"{name}-{type}" }),
        };
    }

    /// <summary>Shows the text that its object is called after.</summary>
    private sealed class Line : Component
    {
        protected override void OnStart()
        {
            LocalizationManager.OnLanguageChanged += Show;
            Show();
        }

        private void Show() => Get<TextElement>()!.Text = LocalizationManager.Get(Name);
    }
}
