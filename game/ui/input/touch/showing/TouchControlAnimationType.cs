/// <summary>Reasons for animating a touch control.</summary>
public enum TouchControlAnimationType
{
    Tutorial = 0,
    InteractionAvailableFlash = 1,
    ButtonPressed = 2,
}
