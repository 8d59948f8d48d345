namespace QuenbyCore.Localization;

/// <summary>The languages that a device may speak, as language files name them.</summary>
public enum DeviceLanguage
{
    Arabic,
    Chinese,
    ChineseSimplified,
    ChineseTraditional,
    Danish,
    Dutch,
    English,
    Farsi,
    French,
    German,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Malay,
    Polish,
    Portuguese,
    Russian,
    Spanish,
    Swedish,
    Turkish,
    Ukrainian,
}
