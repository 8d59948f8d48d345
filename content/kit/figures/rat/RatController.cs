/*
 * Builds the state machine that plays the clips from RatMoves. The main path is a circle:
 * surfacing, targeting, winding up, sneezing until the rat may dig itself in, and back to hiding.
 * Two transitions from any state cut across this circle: one to death, one straight to digging.
 */
using Engine;

namespace Vimbrel.Content;

internal static class RatController
{
    public static AnimatorController Make(RatMoves moves)
    {
        // Saves store the parameters by index, so their order matters.
        var rat = new AnimatorController("Rat")
            .Bool("InCombat").Trigger("ReadyToSurface").Bool("Alive", true).Float("TargetDirection").Trigger("TargetLocked")
            .Trigger("WindUp").Trigger("ForceBurrow").Bool("CanBurrow");
        var body = rat.Layer("Body");
        // Both hidden states share this one clip, so it is filmed once.
        var hidden = moves.Burrowed();
        var burrowed = body.State("Burrowed", hidden);
        var asleep = body.State("Asleep", hidden);
        var surfacing = body.State("Surfacing", moves.Surface());
        var targeting = body.State("Targeting",
            StateMotion.Blend("TargetDirection", (-1f, moves.Aim(-1)), (0f, moves.Aim(0)), (1f, moves.Aim(1))));
        var windUp = body.State("WindUp",
            StateMotion.Blend("TargetDirection", (-1f, moves.WindUp(-1)), (0f, moves.WindUp(0)), (1f, moves.WindUp(1))));
        var sneezing = body.State("Sneezing", moves.Sneeze());
        var digging = body.State("BeginDigging", moves.Dig());
        var burrowing = body.State("Burrowing", moves.Dive());
        var dead = body.State("Dead", moves.Die());

        // Alive starts as true, so a new rat does not go straight to this state.
        body.FromAny(dead).When("Alive", false).Over(0.05f);
        body.FromAny(digging).When("ForceBurrow").Over(0.1f);

        // A hidden rat is in the state "Burrowed" during a fight and in "Asleep" otherwise, so that "Burrowed" is entered again when a
        // fight starts.
        burrowed.To(surfacing).When("ReadyToSurface");
        burrowed.To(asleep).When("InCombat", false);
        asleep.To(burrowed).When("InCombat");
        surfacing.To(targeting).After(0.92f).Over(0.08f);
        targeting.To(windUp).When("WindUp").Over(0.2f);
        windUp.To(sneezing).When("TargetLocked").Over(0.03f);
        // CanBurrow picks one of two ways out. Each repeat calls the event "Sneeze" again.
        sneezing.To(digging).When("CanBurrow").After(0.9f).Over(0.1f);
        sneezing.To(sneezing).When("CanBurrow", false).After(0.85f).Over(0.15f);
        digging.To(burrowing).After(0.95f).Over(0.05f);
        // There is no blend here: both poses are underground, with the hips at -1.5 and -1.75.
        burrowing.To(burrowed).After(1f);
        return rat;
    }
}
