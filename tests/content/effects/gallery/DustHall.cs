using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>The part of the effect gallery with paper, dust and gas.</summary>
internal static class DustHall
{
    public static void Furnish(Hall hall)
    {
        hall.Stand(nameof(OneShotParticleSystemPingable), root =>
        {
            var bursts = root.Object.Add<OneShotParticleSystemPingable>();
            bursts.particles = hall.Effects.Get<SceneObject>("Bursts/SplintersYellow")!.Get<OneShotParticles>()!;
            bursts.positionTransform = root.Point(new Vector3(0f, 0.6f, 0f));
            root.Every(0.3f, _ => bursts.AppearPinged(null, new PingParameter()));
        });
        hall.Stand(nameof(DirectedParticleBurst), root => root.Every(0.5f, _ =>
        {
            var farewell = hall.Effects.Get<SceneObject>("Bursts/Farewell")!.Get<DirectedParticleBurst>();
            PoolManager.Allocate(farewell, root.Position)!.Activate(Vector3.Up);
        }));
        hall.Stand(nameof(ParticleLoop), static root =>
        {
            var loop = Templates.Make(static () =>
            {
                var red = new SceneObject("Loop").Add<ParticleLoop>();
                red.Transform.Fountain(Things.Red);
                return red.Object;
            }).Get<ParticleLoop>()!;
            var target = root.Circling(default, 0.6f);
            ParticleLoop? present = null;
            root.Every(0.45f, times =>
            {
                if (times % 2 == 1)
                {
                    present!.Deactivate();
                    return;
                }

                present = PoolManager.Allocate(loop)!;
                (present.target, present.matchPosition) = (target, true);
                present.Activate();
            });
        });
        hall.Stand(nameof(ParticleSystemPingable), static root =>
        {
            var fountain = root.Fountain(Things.Blue).Object.Add<ParticleSystemPingable>();
            root.Every(0.7f, _ => fountain.AppearPinged(null, new PingParameter()));
        });
        hall.Stand(nameof(ParticleSystemActivatable), static root =>
        {
            var tap = root.Fountain(Things.Gold).Object.Add<ParticleSystemActivatable>();
            root.Every(0.7f, times => tap.HandleAppearanceChanged(null, times % 2 == 0));
        });

        hall.Stand(nameof(ParticleSystemCollection), static root =>
        {
            var both = root.Object.Add<ParticleSystemCollection>();
            var second = root.Fountain(Things.Blue);
            second.Transform.LocalPosition = new Vector3(0.5f, 0f, 0f);
            both.particleSystems = [root.Fountain(Things.Red), second];
            root.Every(0.6f, times =>
            {
                if (times % 2 == 0) both.Play();
                else both.Stop();
            });
        });
        hall.Stand(nameof(ParticleSystemWind), static root =>
        {
            var gas = root.Fountain(new Color(0.55f, 0.70f, 0.35f), 60f);
            (gas.Gravity, gas.StartSpeed, gas.StartSize, gas.StartLifetime) = (0f, 0.5f, 0.4f, 1.6f);
            var wind = root.Object.Add<ParticleSystemWind>();
            wind.acceleration = 3f;
            root.Every(0.8f, times => wind.SetParticlesActive(times % 2 == 0, root.Position + Vector3.Left * 3f, force: false));
        });
        hall.Stand(nameof(LowViolenceParticleSystem), static root =>
        {
            SaveManager.Configuration.LowViolence.Value = true;
            root.Fountain(Color.White).Object.Add<LowViolenceParticleSystem>().lowViolenceGradient =
                new Gradient([new(Things.Gold, 0f), new(Things.Ink, 1f)], [new(1f, 0f)]);
        });
        hall.Stand(nameof(ParticleOffset), static root =>
        {
            var aside = root.Fountain(Things.Cream);
            aside.AngularVelocity = 0f;
            aside.Object.Add<ParticleOffset>().offset = new Vector3(2f, 0f, 0f);
        });
        hall.Stand(nameof(ParticleYPosColor), static root =>
        {
            var deep = root.Fountain(Color.White);
            deep.Renderer.SharedMaterial = Deep(deep, Things.Red);
            deep.Object.Add<ParticleYPosColor>();
        });

        hall.Stand(nameof(RewindParticleEffect), static root =>
        {
            var template = Templates.Make(static () =>
            {
                var rewind = new SceneObject("Rewind").Add<RewindParticleEffect>();
                rewind.particleSystem = rewind.Transform.Fountain(Color.White);
                rewind.particleSystem.Renderer.SharedMaterial = Deep(rewind.particleSystem, Things.Blue);
                rewind.particleSystem.Renderer.SharedMaterial.SetFloat("_Ground", 0f);
                rewind.particleTimeCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(1f, 1f), new CurveKey(2f, 0f));
                return rewind.Object;
            });
            root.Every(2.5f, _ => PoolManager.Allocate(template.Get<RewindParticleEffect>()!, root.Position));
        });
        hall.Stand(nameof(GasCloud), static root =>
        {
            var puff = root.Star(new Vector3(0f, 0.8f, 0f), 0.35f, new Color(0.55f, 0.70f, 0.35f)).Add<GasCloud>();
            root.Every(0.8f, times => puff.Object.SwitchMockups(times % 2 == 0));
        });
        hall.Stand(nameof(GasWindShadow), static root =>
        {
            root.Object.Add<ActivatableRelay>();
            var gas = root.Fountain(new Color(0.60f, 0.50f, 0.70f), 40f);
            (gas.Gravity, gas.StartSpeed, gas.StartSize, gas.StartLifetime) = (0f, 0.5f, 0.4f, 1.6f);
            var shadow = gas.Object.Add<GasWindShadow>();
            (shadow.windSpeed, shadow.windOrigin) = (8f, root.Point(new Vector3(-3f, 0f, 0f)));
        });
        hall.Stand(nameof(CloudSpawner), static root =>
        {
            var spawner = root.Object.Add<CloudSpawner>();
            (spawner.top, spawner.bottom) = (root.Point(new Vector3(1f, 1.6f, 0f)), root.Point(new Vector3(1f, 0.9f, 0f)));
            (spawner.spawnInterval, spawner.cloudSpeed) = (0.5f, 6f);
            spawner.cloudTemplates = [Cloud(Things.Cream), Cloud(Things.Blue)];
        });
        hall.Stand(nameof(Cloud), static root =>
        {
            var cloud = root.Star(new Vector3(1f, 1f, 0f), 0.5f, Things.Cream).Add<Cloud>();
            cloud.direction = new Vector3(-1f, 0f, 0f);
        });
    }

    /// <summary>
    /// Creates a material for particles whose red value contains the height of their emitter instead of a colour. The material therefore
    /// defines their colour.
    /// </summary>
    private static Material Deep(ParticleSystem system, Color color)
    {
        var deep = new Material("Level/DeepParticle") { MainTexture = system.Renderer.SharedMaterial!.MainTexture };
        deep.SetColor("_TintColor", color);
        return deep;
    }

    private static Transform Cloud(Color color) => Templates.Make(() =>
    {
        var cloud = new SceneObject("Cloud");
        cloud.Transform.Star(default, 0.35f, color);
        cloud.Add<Cloud>().life = 1f;
        return cloud;
    }).Transform;
}
