/// <summary>Full-screen effects that gameplay controls.</summary>
public enum ImageEffectType
{
    Undefined = 0,
    InventoryGreyscale = 1,
    Vignette = 2,
}
