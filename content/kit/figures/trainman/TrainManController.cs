/*
 * Connects the wind-up man's clips around two resting states, one folded and one standing. Waking
 * or picking something up leads from the first to the second, and sitting down leads back.
 * Farewell, Point, Stir and Shrug return to the folded state when they end. "LocomotionState"
 * selects the posture while he stands or walks, and "MoveDirection" starts and stops the walk.
 */
using Engine;

namespace Vimbrel.Content;

internal static class TrainManController
{
    public static AnimatorController Make(TrainManMoves moves)
    {
        // Saves store the parameters by index, so their order matters.
        var man = new AnimatorController("Wind-up man")
            .Float("LocomotionState").Float("MovementSpeedFactor", 1f).Integer("MoveDirection").Trigger("Carry").Trigger("Drop")
            .Bool("PoweredOn").Trigger("Wake").Trigger("Shrug");
        var body = man.Layer("Body");
        // The folded state is also named "Idle", like the standing state, because the game treats both as resting.
        var folded = body.State("Folded", moves.Folded()).Named("Idle");
        var standingUp = body.State("StandUp", moves.StandUp());
        var idle = body.State("Idle", Blend(moves.Stand(-1f), moves.Stand(0f), moves.Stand(1f)));
        // At a factor of 1 the steps fit 3 metres per second, so at half that speed the factor
        // must be 0.5, or the feet slide.
        var ahead = body.State("Forward", Blend(moves.Walk(-1f, 1), moves.Walk(0f, 1), moves.Walk(1f, 1))).SpeedBy("MovementSpeedFactor");
        var back = body.State("Backwards", Blend(moves.Walk(-1f, -1), moves.Walk(0f, -1), moves.Walk(1f, -1)))
            .SpeedBy("MovementSpeedFactor");
        var sittingDown = body.State("SitDown", moves.SitDown());
        var pickingUp = body.State("PickUp", moves.PickUp());
        var puttingDown = body.State("PutDown", moves.PutDown());
        var shrugging = body.State("Shrug", moves.Shrug());
        var stirring = body.State("Stir", moves.Stir());

        folded.To(standingUp).When("Wake").Over(0.05f);
        folded.To(ahead).WhenEqual("MoveDirection", 1).Over(0.3f);
        folded.To(back).WhenEqual("MoveDirection", -1).Over(0.3f);
        folded.To(shrugging).When("Shrug").Over(0.05f);
        folded.To(pickingUp).When("Carry").Over(0.2f);
        shrugging.To(folded).After(0.95f).Over(0.05f);
        stirring.To(folded).After(0.95f).Over(0.05f);
        foreach (var clip in (AnimationClip[])[moves.Farewell(), moves.Point()])
            body.State(clip.Name, clip).To(folded).After(0.98f).Over(0.02f);
        standingUp.To(idle).After(0.95f).Over(0.05f);
        // No transition joins the two walks, so a change of direction has to pass through 0 and
        // the standing state.
        foreach (var (walk, direction) in ((ControllerState, int)[])[(ahead, 1), (back, -1)])
        {
            idle.To(walk).WhenEqual("MoveDirection", direction).Over(0.1f);
            walk.To(idle).WhenEqual("MoveDirection", 0).Over(0.2f);
        }

        idle.To(pickingUp).When("Carry").Over(0.05f);
        idle.To(puttingDown).When("Drop").Over(0.05f);
        // The wind-up man sits down after a while and serves as a bridge, unless he carries something.
        idle.To(sittingDown).WhenEqual("MoveDirection", 0).WhenBelow("LocomotionState", 0.5f).After(0.4f).Over(0.05f);
        sittingDown.To(folded).After(0.97f).Over(0.03f);
        // PickUp ends in the carrying pose. "LocomotionState" should be 1 by now, or the standing
        // blend lowers his arms again.
        pickingUp.To(idle).After(0.95f).Over(0.05f);
        puttingDown.To(idle).After(0.95f).Over(0.05f);
        return man;
    }

    /// <summary>
    /// Expects the clips in the order of their thresholds, -1, 0 and 1. A value of 0.5 lies halfway
    /// between upright and carrying.
    /// </summary>
    private static StateMotion Blend(AnimationClip leaning, AnimationClip upright, AnimationClip carrying) =>
        StateMotion.Blend("LocomotionState", (-1f, leaning), (0f, upright), (1f, carrying));
}
