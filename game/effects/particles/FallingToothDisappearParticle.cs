/// <summary>A piece of a tooth is gone.</summary>
public sealed class FallingToothDisappearParticle : FallingToothParticle
{
    protected override void OnFrame() => FreeWhenDone();
}
