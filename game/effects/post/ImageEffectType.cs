/// <summary>The picture's effects that play drives.</summary>
public enum ImageEffectType
{
    Undefined = 0,
    InventoryGreyscale = 1,
    Vignette = 2,
}
