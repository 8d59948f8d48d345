using Engine;

namespace Vimbrel.Content;

internal static class StokerController
{
    public static AnimatorController Make(StokerMoves moves)
    {
        var stoker = new AnimatorController("Stoker");
        var body = stoker.Layer("Body");
        body.State("Idle", moves.Idle());
        // The level's code starts the states. After the last spin, the stoker stays dizzy until the code starts another state.
        body.State(FearOfLossSpinTrails.SpinState, moves.Spin()).To(body.State(FearOfLossDizzy.DizzyState, moves.Dizzy())).After(0.98f)
            .Over(0.02f);
        body.State("Unmasks", moves.Unmasks()).To(body.State("Sits", moves.Sits())).After(0.98f).Over(0.15f);
        return stoker;
    }
}
