/*
 * Moves a simple rat through its states in the physics step. HandleState picks the state and
 * performs digging, dodging and sneezing, HandleDestination keeps the chase aimed at the hero, and
 * Face turns the rat. Enter switches the navigation agent on for Chase and Return and off for the
 * other states it is given, in which MoveTo moves the body if the rat has to move. Attack and
 * Sneeze share one sequence in HandleSneeze, and Hit counts only during its dazed phase.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// An early version of the rat. It appears when the hero is near, chases him and sneezes. Two hits while it is dazed destroy it.
/// </summary>
public sealed class RatMockup : Component
{
    private const float HideDepth = 1.5f;
    private const float DodgeDistance = 1.5f;
    /// <summary>
    /// MoveTo compares it with a distance, Face with a squared distance, where it corresponds to
    /// about 0.003 units.
    /// </summary>
    private const float Reached = 1e-5f;

    public float chaseSpeed;
    public float returnSpeed;
    public float digSpeed;
    public float dodgeSpeed;

    /// <summary>Turning speed in degrees per second.</summary>
    public float rotationSpeed;

    /// <summary>
    /// Distance to the hero below which the rat appears. <see cref="calmRange"/> is the distance at which the rat gives up the chase, and
    /// <see cref="attackRange"/> the one at which it sneezes.
    /// </summary>
    public float aggroRange;
    public float calmRange;
    public float attackRange;

    /// <summary>
    /// Start of the current sneeze phase or, during a chase, of the chase. Enter and Begin
    /// overwrite it.
    /// </summary>
    public float sneezeStartTime;
    public float sneezePrepareTime;
    public float sneezeDazeTime;
    public int minimumRandomSneezeCooldown;
    public int maximumRandomSneezeCooldown;
    public RatSmudge? ratSmudgeTemplate;

    private NavigationAgent agent = null!;
    private RigidBody body = null!;
    private Material? cachedMaterial;
    private Vector3 startPosition;
    private Vector3 hidePosition;
    /// <summary>
    /// Position of the hero when the destination was last set. During Attack, Face keeps looking
    /// there, so the rat doesn't follow a hero who steps aside.
    /// </summary>
    private Vector3 previousPlayerPosition;
    private Vector3 dodgeDestination;
    private AIState aiState;
    private SneezeState sneezeState;
    private int randomSneezeCooldown;
    private int hitPoints = 2;

    public enum AIState
    {
        Hide = 0,
        Appear = 1,
        Chase = 2,
        Return = 3,
        Dodge = 4,
        Dig = 5,
        Attack = 6,
        Sneeze = 7,
    }

    public enum SneezeState
    {
        Prepare = 0,
        Sneeze = 1,
        Dazed = 2,
    }

    public AIState State => aiState;

    public void Hit()
    {
        // The order of the conditions matters: hitPoints is only lowered if the rat is dazed. The
        // hit also ends the daze through Dodge, so the second one that counts needs another
        // sneeze.
        if (aiState is AIState.Attack or AIState.Sneeze && sneezeState == SneezeState.Dazed && --hitPoints <= 0) Object.Destroy();
        Enter(AIState.Dodge);
    }

    protected override void OnCreated()
    {
        agent = Get<NavigationAgent>()!;
        body = Get<RigidBody>()!;
        cachedMaterial = GetInChildren<Renderer>(includeInactive: true)?.Material;
        // The navigation agent only finds the path. This class moves the rat itself, because the rat also digs and dodges.
        agent.TurnsObject = agent.MovesObject = false;
        startPosition = Transform.Position;
        // The rat waits straight below its starting place. Appear and Dig move it between these
        // two positions.
        hidePosition = startPosition + Vector3.Down * HideDepth;
        Transform.Position = hidePosition;
        // Drawn once, so the rat keeps the same cooldown for its whole life.
        randomSneezeCooldown = SharedRandom.Range(minimumRandomSneezeCooldown, maximumRandomSneezeCooldown + 1);
    }

    protected override void OnPhysicsStep()
    {
        // Without a hero, the rat stands still in its current state.
        if (!PlayerManager.PlayerExists) return;
        HandleState();
        HandleDestination();
        Face();
    }

    private void HandleState()
    {
        // Includes the height. With an aggroRange of 5 and the hero level with startPosition, the
        // hidden rat, 1.5 lower, appears at a horizontal distance of about 4.77.
        var distance = Vector3.Distance(Transform.Position, PlayerManager.Position);
        switch (aiState)
        {
            case AIState.Hide when distance < aggroRange:
                // Enter isn't needed, because the agent doesn't move the rat while it hides.
                aiState = AIState.Appear;
                break;
            // The condition does the work: MoveTo moves the rat one step each time it is
            // evaluated, and the case is chosen only on arrival. Dodge and Dig work in the same
            // way.
            case AIState.Appear when MoveTo(startPosition, digSpeed):
                Enter(AIState.Chase);
                break;
            case AIState.Chase:
                // The cooldown comes first: once it has passed, the rat sneezes at any distance,
                // even beyond calmRange.
                if (Time.Now - sneezeStartTime > randomSneezeCooldown) Enter(AIState.Sneeze);
                else if (distance > calmRange) Enter(AIState.Return);
                else if (distance < attackRange) Enter(AIState.Attack);
                break;
            case AIState.Return when !agent.HasPath:
                Enter(AIState.Dig);
                break;
            case AIState.Dodge when MoveTo(dodgeDestination, dodgeSpeed):
                Enter(AIState.Chase);
                break;
            case AIState.Dig when MoveTo(hidePosition, digSpeed):
                aiState = AIState.Hide;
                break;
            case AIState.Attack or AIState.Sneeze:
                HandleSneeze();
                break;
        }
    }

    private void Enter(AIState next)
    {
        aiState = next;
        if (next is AIState.Chase or AIState.Return)
        {
            // In these two states, the agent moves the rat itself. It is placed at the current
            // position first, because MoveTo may have moved the rat without it.
            agent.MovesObject = true;
            agent.Place(Transform.Position);
            agent.Speed = next == AIState.Chase ? chaseSpeed : returnSpeed;
            if (next == AIState.Return) agent.Destination = startPosition;
        }
        else
        {
            agent.Stop();
            agent.MovesObject = false;
        }

        // For a chase, this restarts the cooldown that is checked in HandleState.
        if (next is AIState.Chase or AIState.Attack or AIState.Sneeze) sneezeStartTime = Time.Now;
        if (next is AIState.Attack or AIState.Sneeze) sneezeState = SneezeState.Prepare;
        // Away from the hero and level with the ground: with the hero at x = 0 and the rat at x =
        // 2, the destination is x = 3.5.
        if (next == AIState.Dodge)
            dodgeDestination = Transform.Position + (Transform.Position - PlayerManager.Position).x0z().Normalized * DodgeDistance;
    }

    private void HandleSneeze()
    {
        var passed = Time.Now - sneezeStartTime;
        switch (sneezeState)
        {
            case SneezeState.Prepare:
                Paint(new Color(1f, 0f, 0f));
                if (passed > sneezePrepareTime) Begin(SneezeState.Sneeze);
                break;
            // Lasts a single step, so exactly one smudge is left for each sneeze.
            case SneezeState.Sneeze:
                LeaveSmudge();
                Paint(new Color(0f, 1f, 0f));
                Begin(SneezeState.Dazed);
                break;
            case SneezeState.Dazed when passed > sneezeDazeTime:
                Paint(Color.White);
                previousPlayerPosition = PlayerManager.Position;
                Enter(AIState.Chase);
                break;
        }
    }

    private void Begin(SneezeState next) => (sneezeState, sneezeStartTime) = (next, Time.Now);

    private void LeaveSmudge()
    {
        if (!ratSmudgeTemplate.Exists()) return;
        var smudge = ratSmudgeTemplate.Copy().Transform;
        (smudge.Position, smudge.Rotation) = (Transform.Position + Transform.Forward, Transform.Rotation);
    }

    private void Paint(Color color)
    {
        if (cachedMaterial.Exists()) cachedMaterial.Color = color;
    }

    private void HandleDestination()
    {
        // A new path is only requested if the hero has moved or the agent has no path.
        if (aiState != AIState.Chase || (PlayerManager.Position == previousPlayerPosition && agent.HasPath)) return;
        previousPlayerPosition = PlayerManager.Position;
        agent.Destination = previousPlayerPosition;
    }

    private void Face()
    {
        var place = aiState == AIState.Attack ? previousPlayerPosition : agent.HasPath ? agent.SteeringTarget : agent.NextPosition;
        var way = (place - Transform.Position).x0z();
        // A direction of almost no length gives no usable rotation, so the rat keeps its own.
        if (way.SqrLength < Reached) return;
        // At 180 degrees per second and a step of 0.02 s, the rat turns by at most 3.6 degrees.
        Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(way), rotationSpeed * Time.PhysicsStep);
    }

    /// <summary>
    /// Moves the body one step straight towards the place, without passing it, and returns whether
    /// it has arrived. It must be called in every step until then.
    /// </summary>
    private bool MoveTo(Vector3 place, float speed)
    {
        body.Position = Vector3.MoveTowards(body.Position, place, speed * Time.PhysicsStep);
        return Vector3.Distance(body.Position, place) < Reached;
    }
}
