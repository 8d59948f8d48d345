/// <summary>What the ground is made of, as steps and landings sound on it.</summary>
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
