/// <summary>Why a touch control draws attention to itself.</summary>
public enum TouchControlAnimationType
{
    Tutorial = 0,
    InteractionAvailableFlash = 1,
    ButtonPressed = 2,
}
