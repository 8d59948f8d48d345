using Engine;

/// <summary>Moves an object around its initial position along three curves.</summary>
public sealed class PositionCurve : Component
{
    public Curve xTranslation = new();
    public Curve yTranslation = new();
    public Curve zTranslation = new();
    public float scale = 1f;
    public float timeScale = 1f;
    public float timeOffset;

    /// <summary>Whether to add a random time offset, so that similar objects don't move in sync.</summary>
    public bool useRandomTimeOffset;

    private Vector3 origPos;
    private float randTime;

    protected override void OnStart()
    {
        origPos = Transform.Position;
        if (useRandomTimeOffset) randTime = SharedRandom.Range(0f, 1f);
    }

    protected override void OnFrame()
    {
        var moment = (Time.Now + timeOffset + randTime) * timeScale;
        Transform.Position = origPos +
            new Vector3(xTranslation.Evaluate(moment), yTranslation.Evaluate(moment), zTranslation.Evaluate(moment)) * scale;
    }
}
