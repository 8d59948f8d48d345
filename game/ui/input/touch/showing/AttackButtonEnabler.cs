/// <summary>Shows the attack button while the hero holds a sword and is allowed to attack.</summary>
public sealed class AttackButtonEnabler : TouchControlEnabler
{
    protected override bool IsActive => PlayerManager.PlayerManagerAndPlayerExists
        && PlayerManager.Sword is { Visible: true, forceSheath: not true } && PlayerManager.Fight?.attackEnabled == true;
}
