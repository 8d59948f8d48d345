namespace QuenbyCore.Localization;

/// <summary>The languages of operating systems, named as in the language files.</summary>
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
