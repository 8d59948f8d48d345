/*
 * Swaps the texture of a RawImage by language: start-up stores the image's own texture as the
 * fallback, and a language change then searches the list of maps again.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>Shows a different image in some languages, for example if the image contains words.</summary>
public sealed class StaticImageLocalizer : Component
{
    public RawImage? target;
    public List<LanguageMap> languageMaps = [];

    private Texture? defaultTexture;

    public void Initialize()
    {
        if (!target.Exists())
        {
            Object.SetActive(false);
            return;
        }

        // Has to be read before Refresh, which may overwrite it; a later switch to an unmapped
        // language restores this texture.
        defaultTexture = target.Texture;
        LocalizationManager.OnLanguageChanged += Refresh;
        Refresh();
    }

    public void SetLocalization(Language language)
    {
        var picture = defaultTexture;
        // The first map with the language wins. If its texture is null, the default isn't used and
        // the image keeps what it shows.
        foreach (var map in languageMaps)
        {
            if (map.language != language) continue;
            picture = map.texture;
            break;
        }

        if (target.Exists() && picture.Exists()) target.Texture = picture;
    }

    protected override void OnReset() => target ??= Get<RawImage>();
    protected override void OnStart() => Initialize();

    private void Refresh() => SetLocalization(LocalizationManager.Language);

    [Serializable]
    public struct LanguageMap
    {
        public Language language;
        public Texture? texture;

        public override readonly string ToString() => language.ToString();
    }
}
