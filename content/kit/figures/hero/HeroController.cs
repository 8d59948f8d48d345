using System;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds the hero's animator controller. The game sets its parameters and listens to its states by the names used here.</summary>
internal static class HeroController
{
    public const float WalkPace = 0.4f;

    /// <summary>
    /// The hero stands below the first value of "LocomotionSpeed" and runs above the second one. Both values lie inside the parameter's
    /// range, because the parameter changes gradually and would reach the ends of its range too late.
    /// </summary>
    private const float StandPace = 0.12f, RunPace = 0.8f;

    /// <summary>
    /// Duration of short transitions, as a fraction of the previous state's length. This is about 0.04 seconds after standing and 0.02
    /// seconds after running.
    /// </summary>
    private const float Brief = 0.02f;

    public static AnimatorController Make(HeroRig rig)
    {
        var stage = new HeroStage(rig);
        // Saves store the parameters by index, so their order matters.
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
        var onFoot = StateMotion.Blend("LocomotionSpeed", "SwordSheathed",
            (StandPace, 0f, HeroMoves.Stand(stage, true)), (StandPace, 1f, HeroMoves.Stand(stage, false)),
            (WalkPace, 0f, HeroMoves.Go(stage, HeroGait.Walk, "Walk", true)),
            (WalkPace, 1f, HeroMoves.Go(stage, HeroGait.Walk, "Walk", false)),
            (RunPace, 0f, HeroMoves.Go(stage, HeroGait.Run, "Run", true)), (RunPace, 1f, HeroMoves.Go(stage, HeroGait.Run, "Run", false)));
        var locomotion = body.State("Locomotion", onFoot).SpeedBy("LocomotionSpeedMultiplier");

        var dodge = body.State("Dodge", HeroMoves.Dodge(stage)).With(DataAsset.Create<DodgeTrailState>());
        var takeOff = body.State("JumpStart", HeroMoves.TakeOff(stage));
        var flying = body.State("JumpAir", HeroMoves.Fly(stage));
        var reaching = body.State("JumpEnd", HeroMoves.ReachDown(stage));
        var landed = body.State("Landed", HeroMoves.Land(stage));
        var slide = body.State("Slide", HeroMoves.Slide(stage));
        body.State("Death", HeroMoves.Die(stage));

        // After an attack, the hero can walk immediately, but pressing the attack button still continues the combo.
        var fight = body.Machine("Fight");
        var afterFirst = fight.State("AfterAttack01", onFoot).SpeedBy("LocomotionSpeedMultiplier");
        var afterSecond = fight.State("AfterAttack02", onFoot).SpeedBy("LocomotionSpeedMultiplier");
        var (first, charging, repelled) = Fight(fight, locomotion, afterFirst, afterSecond, stage);

        // All transitions are short, because the next button press is only handled when the current transition has ended.
        body.FromAny(takeOff).When("JumpStart").Over(Brief);
        body.FromAny(slide).When("Slide").Over(0.05f);
        body.FromAny(dodge).When("DodgeStart").Over(Brief);
        body.FromAny(repelled).When("Repelled").Over(Brief);
        body.FromAny(locomotion).When("AutoWalk").Over(0.12f);

        dodge.To(locomotion).After(0.88f).Over(0.12f);
        takeOff.To(reaching).When("JumpEnd").Over(0.2f);
        takeOff.To(flying).After(0.8f).Over(0.2f);
        flying.To(reaching).When("JumpEnd").Over(0.12f);
        reaching.To(landed).After(1f).Over(0.1f);
        // Waits for a moment after the landing, because "LocomotionSpeed" doesn't change in the air. Only now does it show whether the hero
        // keeps running.
        landed.To(locomotion).WhenAbove("LocomotionSpeed", 0.6f).After(0.15f).Over(0.2f);
        landed.To(locomotion).After(0.85f).Over(0.15f);
        slide.To(locomotion).When("Slide", false).Over(0.1f);

        locomotion.To(first).When("AttackTrigger").Over(Brief);
        ControllerState[] goings = [locomotion, afterFirst, afterSecond];
        foreach (var going in goings) going.To(charging).When("ChargeAttackTrigger").Over(0.05f);

        Uses(body, locomotion, goings, stage);
        foreach (var after in goings.AsSpan(1))
        {
            after.To(locomotion).WhenBelow("LocomotionSpeed", StandPace).After(0.22f).Over(0.03f);
            // The transition starts halfway through the clip that follows the attack, when the legs are in the position in which
            // "Locomotion" starts.
            after.To(locomotion).After(0.5f).Over(0.03f);
        }
    }

    private static (ControllerState First, ControllerState Charging, ControllerState Repelled) Fight(
        ControllerMachine fight, ControllerState locomotion, ControllerState afterFirst, ControllerState afterSecond, HeroStage stage)
    {
        var first = fight.State("Attack01", HeroFight.First(stage).Call(0.03f, "AttackSoundAnimationHandler", 1)).Named("Attack");
        var second = fight.State("Attack02", HeroFight.Second(stage).Call(0.03f, "AttackSoundAnimationHandler", 2)).Named("Attack");
        var final = fight.State("AttackFinal", HeroFight.Final(stage).Call(0.12f, "AttackSoundAnimationHandler", 3)).Named("Attack");
        var charging = fight.State("ChargeAttackReady", HeroFight.Charge(stage).Call(0.02f, "AttackSoundAnimationHandler", 5));
        var spin = fight.State("ChargeAttack", HeroFight.Spin(stage).Call(0.02f, "AttackSoundAnimationHandler", 4));
        var repelled = fight.State("Repelled", HeroFight.Repelled(stage));
        foreach (var (index, blow) in new[] { first, second, final, spin }.Index()) blow.With(Arc(index));

        // If the player presses the attack button during an attack, the next attack starts as soon as the swing ends. If the player moves
        // the stick instead, the attack ends slightly later.
        foreach (var (blow, after, next) in new[] { (first, afterFirst, second), (second, afterSecond, final) })
        {
            blow.To(next).When("AttackTrigger").After(0.56f).Over(0.04f);
            blow.To(charging).When("ChargeAttackTrigger").After(0.5f).Over(0.1f);
            blow.To(after).WhenAbove("LocomotionSpeed", StandPace).After(0.62f).Over(0.1f);
            blow.To(after).After(0.84f).Over(0.1f);
            after.To(next).When("AttackTrigger").Over(Brief);
        }

        final.To(first).When("AttackTrigger").After(0.64f).Over(0.04f);
        final.To(charging).When("ChargeAttackTrigger").After(0.6f).Over(0.1f);
        charging.To(locomotion).When("BreakChargeAttack").Over(0.06f);
        charging.To(spin).When("AttackPressed", false).When("CanSpecialAttack").Over(Brief);
        charging.To(locomotion).When("AttackPressed", false).Over(0.06f);
        final.To(locomotion).WhenAbove("LocomotionSpeed", StandPace).After(0.64f).Over(0.1f);
        spin.To(locomotion).WhenAbove("LocomotionSpeed", StandPace).After(0.64f).Over(0.1f);
        foreach (var blow in (ControllerState[])[final, spin, repelled]) blow.To(locomotion).After(0.88f).Over(0.12f);
        return (first, charging, repelled);
    }

    private static AttackTrailsState Arc(int blow)
    {
        var arc = DataAsset.Create<AttackTrailsState>();
        arc.thisTrail = blow;
        return arc;
    }

    private static void Uses(ControllerLayer body, ControllerState locomotion, ControllerState[] goings, HeroStage stage)
    {
        // The numbers are the values of "InteractState". Cranking and pushing continue until the button is released.
        (int Kind, AnimationClip Clip, float Until)[] uses =
        [
            (0, HeroGestures.TurnHandle(stage), 0f), (1, HeroGestures.Grab(stage), 0.62f),
            (2, HeroGestures.Kick(stage, false), 0.62f), (3, HeroGestures.Kick(stage, true), 0.62f),
            (5, HeroGestures.Shove(stage), 0f), (8, HeroGestures.ReachUp(stage), 0.62f),
            (9, HeroGestures.PickUpSword(stage), 0.86f), (10, HeroGestures.Knock(stage), 0.74f),
        ];
        foreach (var (kind, clip, until) in uses)
        {
            var use = body.State(clip.Name, clip);
            foreach (var going in goings) going.To(use).When("Interact").WhenEqual("InteractState", kind).Over(Brief);
            use.To(locomotion).When("Interact", false).After(until).Over(0.12f);
            if (kind != (int)UseType.Push) continue;
            // Once the hero holds the object, he walks with it.
            var push = body.State("Push", StateMotion.Blend("PushSpeed", (-HeroMoves.PushSpeed, HeroMoves.Push(stage, -1)), (0f, clip),
                (HeroMoves.PushSpeed, HeroMoves.Push(stage, 1)))).SpeedBy("PushSpeedMultiplier");
            use.To(push).When("Push").Over(0.1f);
            push.To(locomotion).When("Interact", false).Over(0.12f);
        }
    }

    // Idle animations play on a layer of their own, while the body stays in the state "Locomotion". If the body left this state and entered
    // it again, listeners would take this for the end of an action.
    private static void Idle(ControllerLayer idling, HeroStage stage)
    {
        var attentive = idling.State("Attentive");
        ControllerState[] idles =
        [
            idling.State("Idle", StateMotion.Blend("SwordSheathed", (0f, HeroGestures.LookAround(stage, true)),
                (1f, HeroGestures.LookAround(stage, false)))),
            idling.State("IdleHat", HeroGestures.SmoothHat(stage)).Named("Idle"),
            idling.State("IdleBlade", HeroGestures.TryBlade(stage)).Named("Idle"),
        ];
        for (var i = 0; i < idles.Length; i++)
        {
            attentive.To(idles[i]).When("IdleEnter").WhenEqual("IdleState", i).Over(0.3f);
            idles[i].To(attentive).When("IdleExit").Over(0.04f);
            idles[i].To(attentive).After(0.9f).Over(0.1f);
        }
    }

    // The sword and hit animations have their own layers, so that the legs continue their movement.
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
