using Engine;

namespace Vimbrel.Content;

/// <summary>What the hero does when. The game sets parameters and listens to states; both go by the names here.</summary>
internal static class HeroController
{
    public const float WalkPace = 0.4f;

    public static AnimatorController Make(HeroRig rig)
    {
        var stage = new HeroStage(rig);
        // Saves keep the parameters in this order.
        var hero = new AnimatorController("Hero")
            .Float("LocomotionSpeed").Float("LocomotionSpeedMultiplier", 1f)
            .Integer("IdleState").Trigger("IdleEnter").Bool("IdleExit")
            .Trigger("JumpStart").Trigger("JumpEnd").Bool("Slide")
            .Trigger("AttackTrigger").Bool("AttackPressed").Trigger("DodgeStart").Trigger("Repelled")
            .Integer("InteractState").Bool("Interact")
            .Bool("Push").Float("PushSpeed").Float("PushSpeedMultiplier", 1f)
            .Trigger("AutoWalk").Trigger("ChargeAttackTrigger").Bool("CanSpecialAttack").Trigger("BreakChargeAttack")
            .Float("SwordSheathed", 1f).Trigger("SwordSheath").Trigger("SwordSheathBreak").Trigger("SwordUnsheath")
            .Trigger("GetHit");

        Body(hero.Layer("Body"), stage);
        hero.Layer("TalkArms").Weight(0f).Moves(Arm(rig, "Left"), Arm(rig, "Right")).State("TalkArms", HeroGestures.TalkWithHands(stage));
        hero.Layer("TalkHead").Weight(0f).Moves(rig.Puppet.PathOf(rig.Puppet["Neck"])).State("TalkHead", HeroGestures.TalkWithHead(stage));
        Idle(hero.Layer("Idling"), stage);
        Sword(hero.Layer("Sword").Moves(Arm(rig, "Right"), rig.Puppet.PathOf(rig.Puppet["RightShoulder"])), stage);
        Hits(hero.Layer("Hits").Moves(rig.Puppet.PathOf(rig.Puppet["Spine"])), stage);
        return hero;
    }

    private static string Arm(HeroRig rig, string side) => rig.Puppet.PathOf(rig.Puppet[side + "Arm"]);

    private static void Body(ControllerLayer body, HeroStage stage)
    {
        var locomotion = body.State("Locomotion", StateMotion.Blend("LocomotionSpeed", "SwordSheathed",
            (0f, 0f, HeroMoves.Stand(stage, true)), (WalkPace, 0f, HeroMoves.Go(stage, HeroGait.Walk, "Walk", true)), (1f, 0f, HeroMoves.Go(stage, HeroGait.Run, "Run", true)),
            (0f, 1f, HeroMoves.Stand(stage, false)), (WalkPace, 1f, HeroMoves.Go(stage, HeroGait.Walk, "Walk", false)), (1f, 1f, HeroMoves.Go(stage, HeroGait.Run, "Run", false))))
            .SpeedBy("LocomotionSpeedMultiplier");

        var dodge = body.State("Dodge", HeroMoves.Dodge(stage));
        var takeOff = body.State("JumpStart", HeroMoves.TakeOff(stage));
        var flying = body.State("JumpAir", HeroMoves.Fly(stage));
        var reaching = body.State("JumpEnd", HeroMoves.ReachDown(stage));
        var landed = body.State("Landed", HeroMoves.Land(stage));
        var slide = body.State("Slide", HeroMoves.Slide(stage));
        body.State("Death", HeroMoves.Die(stage));
        var push = body.State("Push", StateMotion.Blend("PushSpeed", (0f, HeroMoves.Push(stage, false)), (1f, HeroMoves.Push(stage, true)))).SpeedBy("PushSpeedMultiplier");
        var fight = body.Machine("Fight");
        var (first, charging, repelled) = Fight(fight, locomotion, stage);

        body.FromAny(takeOff).When("JumpStart").Over(0.05f);
        body.FromAny(slide).When("Slide").Over(0.1f);
        body.FromAny(dodge).When("DodgeStart").Over(0.05f);
        body.FromAny(repelled).When("Repelled").Over(0.05f);
        body.FromAny(locomotion).When("AutoWalk").Over(0.12f);

        dodge.To(locomotion).After(0.88f).Over(0.12f);
        takeOff.To(reaching).When("JumpEnd").Over(0.2f);
        takeOff.To(flying).After(0.8f).Over(0.2f);
        flying.To(reaching).When("JumpEnd").Over(0.12f);
        reaching.To(landed).After(1f).Over(0.1f);
        landed.To(locomotion).WhenAbove("LocomotionSpeed", 0.1f).Over(0.3f);
        landed.To(locomotion).After(0.85f).Over(0.15f);
        slide.To(locomotion).When("Slide", false).Over(0.25f);

        locomotion.To(first).When("AttackTrigger").Over(0.06f);
        locomotion.To(charging).When("ChargeAttackTrigger").Over(0.12f);
        locomotion.To(push).When("Push").Over(0.12f);
        push.To(locomotion).When("Push", false).Over(0.2f);
        Uses(body, locomotion, stage);
    }

    private static (ControllerState First, ControllerState Charging, ControllerState Repelled) Fight(ControllerMachine fight, ControllerState locomotion, HeroStage stage)
    {
        var first = fight.State("Attack01", HeroFight.First(stage).Call(0.18f, "AttackSoundAnimationHandler", 1)).Named("Attack");
        var second = fight.State("Attack02", HeroFight.Second(stage).Call(0.16f, "AttackSoundAnimationHandler", 2)).Named("Attack");
        var final = fight.State("AttackFinal", HeroFight.Final(stage).Call(0.34f, "AttackSoundAnimationHandler", 3)).Named("Attack");
        var charging = fight.State("ChargeAttackReady", HeroFight.Charge(stage).Call(0.02f, "AttackSoundAnimationHandler", 5));
        var spin = fight.State("ChargeAttack", HeroFight.Spin(stage).Call(0.10f, "AttackSoundAnimationHandler", 4));
        var repelled = fight.State("Repelled", HeroFight.Repelled(stage));

        // A press during a blow leads on to the next one as soon as the blade has run out.
        first.To(second).When("AttackTrigger").After(0.58f).Over(0.06f);
        second.To(final).When("AttackTrigger").After(0.58f).Over(0.08f);
        final.To(first).When("AttackTrigger").After(0.80f).Over(0.08f);
        first.To(charging).When("ChargeAttackTrigger").After(0.7f).Over(0.1f);
        second.To(charging).When("ChargeAttackTrigger").After(0.7f).Over(0.1f);
        final.To(charging).When("ChargeAttackTrigger").After(0.8f).Over(0.1f);
        charging.To(locomotion).When("BreakChargeAttack").Over(0.1f);
        charging.To(spin).When("AttackPressed", false).When("CanSpecialAttack").Over(0.04f);
        charging.To(locomotion).When("AttackPressed", false).Over(0.2f);
        foreach (var blow in (ControllerState[])[first, second, final, spin, repelled]) blow.To(locomotion).After(0.88f).Over(0.12f);
        return (first, charging, repelled);
    }

    private static void Uses(ControllerLayer body, ControllerState locomotion, HeroStage stage)
    {
        // The numbers are those of the game's kinds of use. What is cranked or pushed goes on until the hand lets go.
        (int Kind, AnimationClip Clip, bool IsHeld)[] uses =
        [
            (0, HeroGestures.TurnHandle(stage), true), (1, HeroGestures.Grab(stage), false), (2, HeroGestures.Kick(stage, false), false), (3, HeroGestures.Kick(stage, true), false),
            (5, HeroGestures.Shove(stage), true), (8, HeroGestures.ReachUp(stage), false), (9, HeroGestures.PickUpSword(stage), false), (10, HeroGestures.Knock(stage), false),
        ];
        foreach (var (kind, clip, isHeld) in uses)
        {
            var use = body.State(clip.Name, clip);
            locomotion.To(use).When("Interact").WhenEqual("InteractState", kind).Over(0.06f);
            var back = use.To(locomotion).When("Interact", false).Over(0.15f);
            if (!isHeld) back.After(0.86f);
        }
    }

    // He stays in "Locomotion" meanwhile: whoever listens to that state would take its return for the end of something.
    private static void Idle(ControllerLayer idling, HeroStage stage)
    {
        var attentive = idling.State("Attentive");
        ControllerState[] idles =
        [
            idling.State("Idle", StateMotion.Blend("SwordSheathed", (0f, HeroGestures.LookAround(stage, true)), (1f, HeroGestures.LookAround(stage, false)))),
            idling.State("IdleHat", HeroGestures.SmoothHat(stage)).Named("Idle"),
            idling.State("IdleBlade", HeroGestures.TryBlade(stage)).Named("Idle"),
        ];
        for (var i = 0; i < idles.Length; i++)
        {
            attentive.To(idles[i]).When("IdleEnter").WhenEqual("IdleState", i).Over(0.3f);
            idles[i].To(attentive).When("IdleExit").Over(0.04f);
            idles[i].To(attentive).After(0.9f).Over(0.1f);
        }

        // Sent while he walks already, this would wait and cut off the next thing that he does.
        attentive.To(attentive).When("AutoWalk");
    }

    // Sword and hits have layers of their own: the legs go on with what they do.
    private static void Sword(ControllerLayer sword, HeroStage stage)
    {
        var rest = sword.State("SwordAtRest");
        var sheathing = sword.State("SwordSheathed", HeroGestures.Sheathe(stage));
        var drawing = sword.State("SwordUnsheathed", HeroGestures.Draw(stage));
        rest.To(sheathing).When("SwordSheath").Over(0.08f);
        rest.To(drawing).When("SwordUnsheath").Over(0.08f);
        sheathing.To(rest).When("SwordSheathBreak").Over(0.1f);
        sheathing.To(rest).After(0.8f).Over(0.2f);
        drawing.To(rest).After(0.8f).Over(0.2f);
    }

    private static void Hits(ControllerLayer hits, HeroStage stage)
    {
        var calm = hits.State("Calm");
        var hit = hits.State("GetHit", HeroGestures.Flinch(stage));
        calm.To(hit).When("GetHit").Over(0.04f);
        hit.To(hit).When("GetHit").Over(0.08f);
        hit.To(calm).After(0.6f).Over(0.4f);
    }
}
