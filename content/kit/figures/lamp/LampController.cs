using Engine;

namespace Vimbrel.Content;

internal static class LampController
{
    /// <summary>Speed from which on only the flying clip plays. Below this speed, it is blended with the hovering clip.</summary>
    private const float FullSpeed = 2.1f;

    public static AnimatorController Make(LampMoves moves)
    {
        // Saves store the parameters by index, so their order matters.
        var lamp = new AnimatorController("Lamp").Float("LocomotionSpeed").Float("LocomotionSpeedMultiplier", 1f).Trigger("Idle")
            .Integer("IdleState").Bool("Talking");
        var body = lamp.Layer("Body");
        var flying = body.State("Locomotion", StateMotion.Blend("LocomotionSpeed", (0f, moves.Hover()), (FullSpeed, moves.Fly())))
            .SpeedBy("LocomotionSpeedMultiplier");
        var looking = body.State("LookRound", moves.LookRound());
        var yawning = body.State("Yawn", moves.Yawn());
        var talking = body.State("Talk", moves.Talk());
        flying.To(looking).When("Idle").WhenEqual("IdleState", 0).Over(0.1f);
        flying.To(yawning).When("Idle").WhenEqual("IdleState", 1).Over(0.1f);
        flying.To(talking).When("Talking").WhenBelow("LocomotionSpeed", 0.5f).Over(0.15f);
        foreach (var idling in (ControllerState[])[looking, yawning])
        {
            idling.To(flying).WhenAbove("LocomotionSpeed", 0.3f).Over(0.1f);
            idling.To(talking).When("Talking").Over(0.1f);
            idling.To(flying).After(0.93f).Over(0.07f);
        }

        talking.To(flying).When("Talking", false).Over(0.2f);
        talking.To(flying).WhenAbove("LocomotionSpeed", 0.5f).Over(0.1f);
        return lamp;
    }
}
