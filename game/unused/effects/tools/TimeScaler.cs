using Engine;

/// <summary>Changes the speed of the game with a slider on the screen.</summary>
public sealed class TimeScaler : Component
{
    private const float Slowest = 0.1f;

    public float timeMultiplier = 1f;
    public float sliderValue = 1f;

    /// <summary>Whether the slider sets the speed of the game in every frame.</summary>
    public bool updateInPlay;

    protected override void OnStart() => Time.Scale = timeMultiplier;

    protected override void OnFrame()
    {
        if (updateInPlay) Time.Scale = sliderValue;
    }

    protected override void OnImmediateDraw() =>
        sliderValue = Immediate.Slider(new Rect(25f, 25f, 200f, 30f), sliderValue, Slowest, 1f);
}
