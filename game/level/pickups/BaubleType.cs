/// <summary>What a bauble brings.</summary>
public enum BaubleType
{
    MaxHealthIncreaseToken = 0,
}
