/// <summary>The type of a wire. All values other than Activate are treated as a ping.</summary>
public enum BehaviourTargetType
{
    Activate = 0,
    Ping = 1,
}
