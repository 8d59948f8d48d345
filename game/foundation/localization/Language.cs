/// <summary>The languages of the game. Saved options contain these names, so they must not change.</summary>
public enum Language
{
    English = 0,
    Danish = 1,
    French = 2,
    Italian = 3,
    German = 4,
    Spanish = 5,
    Arabic = 6,
    Japanese = 7,
    Korean = 8,
    Polish = 9,
    Portuguese = 10,
    Russian = 11,
    ChineseSimplified = 12,
    ChineseTraditional = 13,
    Turkish = 14,
    Ukrainian = 15,
    Indonesian = 16,
    Malay = 17,
    Farsi = 18,
}
