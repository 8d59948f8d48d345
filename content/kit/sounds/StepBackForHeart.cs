namespace Vimbrel.Content;

/// <summary>With one heart left the stage draws back, and its beat comes forward.</summary>
public sealed class StepBackForHeart : StepBack
{
    protected override bool Lasts => PlayerManager.PlayerExists && PlayerManager.Health is { Health: 1 };
}
