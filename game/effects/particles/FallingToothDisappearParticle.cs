/// <summary>
/// Checks in each frame whether the finished effect can return to the pool.
/// </summary>
public sealed class FallingToothDisappearParticle : FallingToothParticle
{
    protected override void OnFrame() => FreeWhenDone();
}
