/*
 * Connects the clips of TentacleMoves into one cycle: hidden, shown, idle, attacking, weak and
 * hidden again. Triggers start most steps, while Show, Attack and Hide also move on when their
 * clips run out. "Dead" interrupts whatever is playing, and no transition leads out of Death.
 */
using Engine;

namespace Vimbrel.Content;

internal static class TentacleController
{
    public static AnimatorController Make(TentacleMoves moves)
    {
        // Saves store the parameters by index, so their order matters.
        var tentacle = new AnimatorController("Tentacle").Trigger("Spawn").Trigger("Attack").Trigger("Hide").Trigger("Show").Trigger("Dead")
            .Trigger("Idle");
        var body = tentacle.Layer("Body");
        var hidden = body.State("Hidden", moves.Hidden());
        var showing = body.State("Show", moves.Show());
        var idle = body.State("Idle", moves.Idle());
        var attacking = body.State("Attack", moves.Attack());
        var weak = body.State("Weak", moves.Weak());
        var hiding = body.State("Hide", moves.Hide());
        var dying = body.State("Death", moves.Death());

        body.FromAny(dying).When("Dead").Over(0.08f);
        hidden.To(showing).When("Show");
        showing.To(idle).After(0.95f).Over(0.05f);
        idle.To(attacking).When("Attack").Over(0.06f);
        idle.To(hiding).When("Hide").Over(0.1f);
        // Waits for the whole clip, because the hit lands just before its end. Weak then loops
        // without a time limit, until "Hide" or "Idle" is set.
        attacking.To(weak).After(1f).Over(0.12f);
        attacking.To(idle).When("Idle").Over(0.3f);
        weak.To(hiding).When("Hide").Over(0.3f);
        weak.To(idle).When("Idle").Over(0.5f);
        hiding.To(hidden).After(1f);
        return tentacle;
    }
}
