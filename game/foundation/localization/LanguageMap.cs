using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>The fonts of a language. Their bundle is loaded on demand.</summary>
[Serializable]
public sealed class LanguageMap
{
    public Font[] fonts = [];
    public Language language;
    public BundleMapping? bundleMapping;

    private Dictionary<(TextType, TextStyle), Font>? fontsLookup;
    private Task? loadtask;

    public IReadOnlyDictionary<(TextType, TextStyle), Font> FontsLookup
    {
        get
        {
            if (fontsLookup is not null) return fontsLookup;
            fontsLookup = [];
            foreach (var font in fonts) fontsLookup[(font.type, font.style)] = font;
            return fontsLookup;
        }
    }

    /// <summary>Loads the bundle with the fonts. Later calls return the same task.</summary>
    public Task LoadBundleMapping() => loadtask ??= Bundle.LoadAllTask();

    /// <summary>
    /// Returns a font and its material, which is null for text without an effect. Throws an exception if there is no such font.
    /// </summary>
    public async Task<(FontAsset Font, Material? Material)> GetFont(TextType type, TextStyle style)
    {
        await LoadBundleMapping();
        if (!FontsLookup.TryGetValue((type, style), out var font))
            throw new KeyNotFoundException($"The language {language} has no font for texts of the type {type} with the style {style}.");
        if (!font.fontAsset.Exists()) font.fontAsset = await Load<FontAsset>(font.fontName);
        if (!font.material.Exists() && font.materialName.Length > 0) font.material = await Load<Material>(font.materialName);
        return (font.fontAsset, font.material);
    }

    private BundleMapping Bundle =>
        bundleMapping.OrNull() ?? throw new InvalidOperationException($"The language {language} has no font bundle.");

    private async Task<T> Load<T>(string name) where T : EngineObject =>
        await Bundle.LoadAssetByPath<T>(name)
            ?? throw new KeyNotFoundException($"The bundle {Bundle.Name} has no {typeof(T).Name} called {name}.");

    /// <summary>A font for one type and style of text.</summary>
    [Serializable]
    public sealed class Font
    {
        /// <summary>Name of the font's material; empty for text without an effect.</summary>
        public string materialName = "";

        public string fontName = "";
        public TextType type;
        public TextStyle style;

        internal Material? material;
        internal FontAsset? fontAsset;
    }
}
