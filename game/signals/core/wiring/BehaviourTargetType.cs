/// <summary>The kind of a wire. Whatever is not an activation is a ping.</summary>
public enum BehaviourTargetType
{
    Activate = 0,
    Ping = 1,
}
