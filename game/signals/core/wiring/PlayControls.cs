/// <summary>What a ping does to something that plays. Saves hold the numbers.</summary>
public enum PlayControls
{
    Play = 0,
    Stop = 1,
    Pause = 2,
}
