/// <summary>There once the hero has a sword in his hand that he may use.</summary>
public sealed class AttackButtonEnabler : TouchControlEnabler
{
    protected override bool IsActive => PlayerManager.PlayerManagerAndPlayerExists
        && PlayerManager.Sword is { Visible: true, forceSheath: not true } && PlayerManager.Fight?.attackEnabled == true;
}
