/// <summary>The sixteen pictures of the album. Saves store the numeric values.</summary>
public enum CollectibleType
{
    RuziPlay = 0,
    Crayons = 1,
    Kettle = 2,
    Teddy = 3,
    Funeral = 4,
    School = 5,
    Ukulele = 6,
    Spiders = 7,
    Degree = 8,
    Job = 9,
    SoldUkulele = 10,
    ToMum = 11,
    ByeRuzi = 12,
    Love = 13,
    Marriage = 14,
    Babby = 15,
}
