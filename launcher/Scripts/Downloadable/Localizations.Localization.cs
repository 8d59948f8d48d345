using System.Collections.Generic;
using System.Globalization;

namespace Quenby.Launcher;

public sealed partial class Localizations
{
    /// <summary>A text in all its languages.</summary>
    public sealed class Localization(string key)
    {
        public string Key { get; } = key;
        public Dictionary<CultureInfo, string> Localizations { get; } = [];

        /// <summary>An empty translation is ignored, so that the English text is used.</summary>
        public void AddLocalization(CultureInfo info, string? text)
        {
            if (!string.IsNullOrEmpty(text)) Localizations[info] = text;
        }
    }
}
