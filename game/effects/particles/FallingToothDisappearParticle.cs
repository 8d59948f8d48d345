/// <summary>The effect for a piece of a tooth that disappears.</summary>
public sealed class FallingToothDisappearParticle : FallingToothParticle
{
    protected override void OnFrame() => FreeWhenDone();
}
