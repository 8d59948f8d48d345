/*
 * Builds the state machine that selects the spider's clips. Make declares the parameters, creates
 * the states of a single layer from the clips of SpiderMoves, and then links them with
 * transitions. Times passed to After are fractions of a clip, so new lengths or key moments in
 * SpiderMoves also shift the moments at which states change here.
 */
using Engine;

namespace Vimbrel.Content;

internal static class SpiderController
{
    public static AnimatorController Make(SpiderMoves moves)
    {
        // Saves store the parameters by index, so their order matters.
        var spider = new AnimatorController("Spider")
            .Float("MoveForward").Float("MoveRight").Float("MoveFactor", 1f).Bool("Alive", true)
            .Trigger("SmallJump").Trigger("Land").Trigger("AttackJump").Bool("WebAttack").Trigger("Knockback").Bool("DanceMove")
            .Trigger("Recover")
            .Float("SmallJumpSpeedMultiplier", 1f).Trigger("Spawn").Trigger("Dodge").Bool("Weak").Bool("Escape").Trigger("WebAttackDone");
        var body = spider.Layer("Body");
        var frozen = body.State("Frozen", moves.Frozen());
        var spawning = body.State("Spawn", moves.Spawn());
        // The blend positions are speeds. At MoveForward = 2.1, the blend sits exactly on
        // WalkForward, whose own root motion covers 2.1 units per second, so the feet don't slide.
        var moving = body.State("Locomotion", StateMotion.Blend("MoveRight", "MoveForward",
            (0f, 0f, moves.Rest()), (0f, SpiderMoves.Pace, moves.Go("WalkForward", Vector3.Forward)),
            (0f, -SpiderMoves.Pace, moves.Go("WalkBack", Vector3.Back)),
            (SpiderMoves.Pace, 0f, moves.Go("WalkRight", Vector3.Right)), (-SpiderMoves.Pace, 0f, moves.Go("WalkLeft", Vector3.Left))))
                .SpeedBy("MoveFactor");
        var hop = body.State("SmallJump", moves.SmallJump()).SpeedBy("SmallJumpSpeedMultiplier");
        // Uses the same clip as the first hop, but is a separate state, because the graph counts
        // hops by state: hop leads to listening, lastHop to threatening.
        var lastHop = body.State("LastHop", moves.SmallJump()).Named("SmallJump").SpeedBy("SmallJumpSpeedMultiplier");
        var listening = body.State("Listen", moves.Listen());
        var threatening = body.State("Threaten", moves.Threaten());
        var leap = body.State("AttackJump", moves.AttackJump());
        var spit = body.State("WebAttack", moves.WebAttack());
        var thrown = body.State("Knockback", moves.Knockback());
        var weak = body.State("Weak", moves.Weak());
        var recovering = body.State("RecoverFromWeak", moves.RecoverFromWeak());
        var shaking = body.State("Recover", moves.Shake());
        var dancing = body.State("Dance", moves.Dance());
        var hidden = body.State("Hidden", moves.Frozen());
        var dying = body.State("FlyToDeath", moves.Tumble());
        var escaping = body.State("Escape", moves.Escape());

        // Alive starts as true, or this transition would fire at once. Escape and Weak below also
        // require Alive, so a dying spider can't be pulled into either of them.
        body.FromAny(dying).When("Alive", false).Over(0.05f);
        body.FromAny(escaping).When("Alive").When("Escape").Over(0.06f);
        body.FromAny(weak).When("Alive").When("Weak").Over(0.15f);
        body.FromAny(thrown).When("Knockback").Over(0.04f);

        frozen.To(spawning).When("Spawn");
        hidden.To(spawning).When("Spawn");
        // Spiders that only dance never descend from the ceiling, so they can start from the initial state "Frozen".
        frozen.To(dancing).When("DanceMove");
        spawning.To(moving).After(0.97f).Over(0.03f);
        moving.To(hop).When("SmallJump").Over(0.05f);
        moving.To(leap).When("AttackJump").Over(0.03f);
        moving.To(spit).When("WebAttack").Over(0.06f);
        moving.To(shaking).When("Recover").Over(0.1f);
        moving.To(dancing).When("DanceMove").Over(0.1f);
        // After two hops, the spider holds still with its fangs raised, to announce its leap.
        hop.To(listening).After(0.9f).Over(0.1f);
        listening.To(lastHop).When("SmallJump").Over(0.05f);
        lastHop.To(threatening).After(0.8f).Over(0.15f);
        threatening.To(hop).When("SmallJump").Over(0.05f);
        // These transitions have no After, so an attack can interrupt even a hop that is still in
        // the air.
        foreach (var waiting in (ControllerState[])[hop, listening, lastHop, threatening])
        {
            waiting.To(leap).When("AttackJump").Over(0.05f);
            waiting.To(spit).When("WebAttack").Over(0.1f);
        }

        // After a leap or a knockback, the spider can hop or walk before the clip ends. Otherwise it would slide along in its landing pose
        // or miss a beat of the music.
        foreach (var (landed, from) in ((ControllerState, float)[])[(leap, 0.45f), (thrown, 0.4f)])
        {
            // The leap lands after two fifths of its clip, and 0.45 × 1.667 s = 0.75 s comes just
            // after that. The target is hop, not lastHop, so the count of two hops starts again.
            landed.To(hop).When("SmallJump").After(from).Over(0.03f);
            WalkOff(landed, from);
            landed.To(moving).After(0.92f).Over(0.04f);
        }

        WalkOff(listening, 0f);
        WalkOff(threatening, 0f);
        // WebAttack is a bool, not a trigger: the spider holds the last pose of the clip until the
        // game clears it.
        spit.To(moving).When("WebAttack", false).Over(0.15f);
        thrown.To(thrown).When("Knockback").Over(0.04f);
        weak.To(recovering).When("Weak", false).Over(0.05f);
        recovering.To(moving).After(0.94f).Over(0.06f);
        shaking.To(moving).After(0.9f).Over(0.1f);
        dancing.To(moving).When("DanceMove", false).Over(0.12f);
        return spider;

        void WalkOff(ControllerState from, float time)
        {
            // Conditions chained on one transition must all hold, so each direction needs its own.
            // The axes are tested separately: 0.5 forwards is enough to walk off, but 0.3 forwards
            // with 0.3 sideways is not.
            foreach (var side in (string[])["MoveForward", "MoveRight"])
            {
                from.To(moving).WhenAbove(side, 0.4f).After(time).Over(0.1f);
                from.To(moving).WhenBelow(side, -0.4f).After(time).Over(0.1f);
            }
        }
    }
}
