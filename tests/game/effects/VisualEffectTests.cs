/*
 * Puts visual effects through starts, stops and the loss of their owner, and checks that nothing
 * stays visible. The pool test mixes random calls on one-shot and looping particles made from the
 * templates of Make, and swaps those templates from time to time. The other tests cover wind on
 * particles, the trail of an animation and the shadow of an object. Effects change only while the
 * game steps, so nearly every check follows a step.
 */
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

/// <summary>Particle effects must return to their pool, whatever happens to them.</summary>
public sealed class VisualEffectTests
{
    [Fact]
    public void No_particle_effect_remains_visible_after_its_end()
    {
        using var game = new SteppedGame();
        var (burst, loop) = Load();
        // The fixed seed gives the same sequence of calls in each run, so a failure can be
        // repeated.
        var random = new System.Random(7);
        var bursts = new List<OneShotParticles>();
        var loops = new List<ParticleLoop>();
        for (var i = 0; i < 10_000; i++)
        {
            // Every thousandth pass, first at i = 999, builds a new scene. The effects of the old
            // one must be destroyed, and the lists are emptied so that no later call reaches them.
            // The templates are replaced too, as the pool must now work from the new ones.
            if (i % 1000 == 999)
            {
                (burst, loop) = Load();
                game.StepFrames(2);
                Assert.All(bursts, static effect => Assert.True(effect.IsDestroyed));
                Assert.All(loops, static effect => Assert.True(effect.IsDestroyed));
                bursts.Clear();
                loops.Clear();
            }

            switch (random.Next(8))
            {
                case 0 or 1:
                    bursts.Add(PoolManager.Allocate(burst)!);
                    bursts[^1].Play();
                    break;
                // With an empty list, Any returns null, the guard fails and the pass does nothing.
                case 2 when Any(bursts) is { } stopped: stopped.Stop(); break;
                case 3 when Any(bursts) is { } again: again.Play(); break;
                case 4:
                    loops.Add(PoolManager.Allocate(loop)!);
                    loops[^1].Activate();
                    break;
                case 5 or 6 when Any(loops) is { } ending: ending.Deactivate(); break;
                case 7 when Any(loops) is { } killed: killed.Kill(); break;
            }

            // The game steps in about one pass of four, so several calls often fall into the same
            // frame, such as Play and Stop without a step in between.
            if (random.Next(4) == 0) game.StepFrames(1);
            // An inactive effect has gone back to the pool and may be handed out again. Keeping it
            // here could list it twice and stop it on behalf of a former user.
            bursts.RemoveAll(static effect => !effect.Object.ActiveInHierarchy);
            loops.RemoveAll(static effect => !effect.Object.ActiveInHierarchy);
        }

        // Loops end only when told to, while a burst is over after about 0.2 s of emission and 0.3
        // s of lifetime, well within the 3 seconds.
        foreach (var left in loops) left.Deactivate();
        game.Step(3.0);
        Assert.DoesNotContain(bursts, static effect => effect.Object.ActiveInHierarchy);
        Assert.DoesNotContain(loops, static effect => effect.Object.ActiveInHierarchy);
        Assert.Empty(game.Log);

        (OneShotParticles, ParticleLoop) Load() =>
            game.Build(static () => (Make<OneShotParticles>(loops: false), Make<ParticleLoop>(loops: true)));

        T? Any<T>(List<T> effects) where T : Component => effects.Count > 0 ? effects[random.Next(effects.Count)] : null;
    }

    [Fact]
    public void Particles_are_blown_away_after_their_emission_has_stopped()
    {
        using var game = new SteppedGame();
        var (wind, gas) = game.Build(static () =>
        {
            var gas = new SceneObject("Gas").Add<ParticleSystem>();
            (gas.EmissionRate, gas.StartSpeed, gas.StartLifetime, gas.Space) = (20f, 0f, 3f, ParticleSpace.World);
            var wind = gas.Object.Add<ParticleSystemWind>();
            wind.acceleration = 2f;
            return (wind, gas);
        });
        game.Step(1.0);
        // Without force, only the emission stops. The 20 or so particles of the first second live
        // for 3 seconds, so they are all still there one second later.
        wind.SetParticlesActive(false, new Vector3(-5f, 0f, 0f), force: false);
        game.Step(1.0);
        var particles = new Particle[gas.MaxParticles];
        var count = gas.GetParticles(particles);
        Assert.InRange(count, 15, 25);
        // Only the first count entries of the array have been filled.
        for (var i = 0; i < count; i++)
        {
            var age = particles[i].StartLifetime - particles[i].RemainingLifetime;
            // The speed follows a particle's whole age and not the time since the stop: at 1.5 s
            // it is 2 × 1.5 = 3. The wind comes from the left on the x axis, so nothing moves
            // along y.
            Assert.Equal(2f * age, particles[i].Velocity.x, 0.1f);
            Assert.Equal(0f, particles[i].Velocity.y, 0.01f);
        }

        // With force, the particles must vanish at once, without a step.
        wind.SetParticlesActive(false, default, force: true);
        Assert.Equal(0, gas.ParticleCount);
    }

    [Fact]
    public void Trail_of_a_jumping_enemy_disappears_with_the_enemy()
    {
        using var game = new SteppedGame();
        var foe = game.Build(static () =>
        {
            var template = new SceneObject("Swish");
            template.SetActive(false);
            template.Add<RibbonTrail>();
            var foe = new SceneObject("Foe");
            var trail = foe.Add<AnimationTrailCreator>();
            trail.animator = foe.Add<Animator>();
            trail.animator.Controller = new AnimatorController("Foe");
            trail.animator.Controller.Layer("Body").State("Leap", new AnimationClip("Leap", 5f));
            (trail.animationTrailTemplate, trail.animatorState, trail.fadeOutDuration) = (template.Add<VisualTrail>(), "Leap", 0.2f);
            (trail.pivot, trail.end) = (foe.Transform, foe.Transform);
            return foe;
        });
        game.Step(0.5);
        Assert.Equal(1, CountTrails());
        foe.SetActive(false);
        // Half a second exceeds the fade-out of 0.2 s, but the clip runs for 5 s, so the trail can
        // only have ended because its enemy was switched off.
        game.Step(0.5);
        Assert.Equal(0, CountTrails());

        static int CountTrails()
        {
            var trails = new List<VisualTrail>();
            SceneObject.FindAll(trails);
            // The template is a VisualTrail too; it is inactive and so isn't counted.
            return trails.FindAll(static trail => trail.Object.ActiveInHierarchy).Count;
        }
    }

    [Fact]
    public void Invisible_object_casts_no_shadow()
    {
        using var game = new SteppedGame();
        var (owner, template) = game.Build(static () =>
        {
            var template = new SceneObject("Shadow");
            template.SetActive(false);
            template.Add<Projector>();
            return (new SceneObject("Owner"), template.Add<BlobShadow>());
        });
        var shadow = BlobShadow.AddBlobShadow(template, owner, visible: true)!;
        Assert.True(IsSeen());
        owner.SetActive(false);
        Assert.False(IsSeen());
        owner.SetActive(true);
        Assert.True(IsSeen());
        // The owner is active here, so the shadow's own switch must be enough to hide it.
        shadow.Visible = false;
        Assert.False(IsSeen());

        bool IsSeen()
        {
            game.StepFrames(2);
            return shadow.Get<Projector>()!.Enabled;
        }
    }

    private static T Make<T>(bool loops) where T : Component
    {
        var thing = new SceneObject(typeof(T).Name);
        // Being inactive, the template itself never plays; copies start only through Play or
        // Activate, as PlayOnCreation is false.
        thing.SetActive(false);
        var particles = thing.Add<ParticleSystem>();
        (particles.Loop, particles.PlayOnCreation, particles.Duration, particles.StartLifetime, particles.EmissionRate) =
            (loops, false, 0.2f, 0.3f, 60f);
        return thing.Add<T>();
    }
}
