/// <summary>Materials of the ground, which determine the sounds of footsteps and landings.</summary>
public enum SubstanceType
{
    Default = 0,
    Cement = 1,
    Dirt = 2,
    Grass = 3,
    Organic = 4,
    Gravel = 5,
    Wood = 6,
    Metal01 = 7,
    Metal02 = 8,
    HardStone = 9,
    Cardboard = 10,
    WoodPallet = 11,
}
