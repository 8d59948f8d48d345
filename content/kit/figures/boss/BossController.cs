using Engine;

namespace Vimbrel.Content;

internal static class BossController
{
    // Drop, Crush and CrushOnBack are values of the animator parameter "GroundState". Talk and Sing are values of "LandedState".
    private const int Drop = 1, Crush = 2, CrushOnBack = 3, Talk = 1, Sing = 2;

    public static AnimatorController Make(BossMoves moves)
    {
        // Saves store the parameters by index, so their order matters.
        var boss = new AnimatorController("Boss").Bool("OnGround").Integer("GroundState").Integer("LandedState").Trigger("Struck");
        var body = boss.Layer("Body");
        var hidden = body.State("Hidden", moves.Hidden());
        var landing = body.State("Landing", moves.Land());
        var landed = body.State("Landed", moves.Landed());
        var talking = body.State("Talk", moves.Talk());
        var singing = body.State("Sing", moves.Sing());
        var hiding = body.State("Hiding", moves.LeapAway("Hiding"));
        var crushing = body.State("CrushToStanding", moves.CrushToStanding());
        var lying = body.State("CrushVulnerable", moves.LieOnBack());
        var gettingUp = body.State("CrushGetUp", moves.GetUp());
        var fleeing = body.State("FleeUp", moves.LeapAway("FleeUp"));
        var missing = body.Machine("CrushToVulnerable");
        var onBack = missing.State("CrushToBack", moves.CrushToBack());

        hidden.To(landing).When("OnGround").WhenEqual("GroundState", Drop);
        hidden.To(crushing).When("OnGround").WhenEqual("GroundState", Crush);
        hidden.To(missing).When("OnGround").WhenEqual("GroundState", CrushOnBack);

        landing.To(landed).After(0.95f).Over(0.05f);
        landed.To(hiding).When("OnGround", false).Over(0.05f);
        landed.To(talking).WhenEqual("LandedState", Talk).Over(0.1f);
        landed.To(singing).WhenEqual("LandedState", Sing).Over(0.1f);
        foreach (var (from, kind, other, otherKind) in ((ControllerState, int, ControllerState, int)[])[(talking, Talk, singing, Sing),
            (singing, Sing, talking, Talk)])
        {
            from.To(other).WhenEqual("LandedState", otherKind).Over(0.1f);
            from.To(landed).WhenNotEqual("LandedState", kind).Over(0.1f);
        }

        crushing.To(fleeing).After(1f).Over(0.05f);
        onBack.To(fleeing).When("Struck").After(0.6f).Over(0.08f);
        // The boss can be hit as soon as this transition starts, so it must start right after he has landed on his back.
        onBack.To(lying).After(0.6f).Over(0.2f);
        lying.To(fleeing).When("Struck").Over(0.12f);
        lying.To(gettingUp).When("OnGround", false).Over(0.08f);
        gettingUp.To(fleeing).After(0.96f).Over(0.04f);
        hiding.To(hidden).After(1f);
        fleeing.To(hidden).After(1f);
        return boss;
    }
}
