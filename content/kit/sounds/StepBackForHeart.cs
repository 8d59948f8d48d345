namespace Vimbrel.Content;

/// <summary>Lowers all other sounds while the hero has only one heart left, so that his heartbeat is more prominent.</summary>
public sealed class StepBackForHeart : StepBack
{
    protected override bool Lasts => PlayerManager.PlayerExists && PlayerManager.Health is { Health: 1 };
}
