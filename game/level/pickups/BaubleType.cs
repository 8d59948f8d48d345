/// <summary>What the hero gets from a bauble.</summary>
public enum BaubleType
{
    MaxHealthIncreaseToken = 0,
}
