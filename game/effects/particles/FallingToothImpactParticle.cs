/// <summary>
/// Lets one frame pass after each allocation before it checks whether the effect has finished.
/// </summary>
public sealed class FallingToothImpactParticle : FallingToothParticle
{
    private bool isReady;

    public override void Allocate()
    {
        base.Allocate();
        isReady = false;
    }

    protected override void OnFrame()
    {
        if (isReady) FreeWhenDone();
        else isReady = true;
    }
}
