/// <summary>Object whose value a tween controls, for example a volume, opacity, position or vibration.</summary>
public interface ITInterpolatee
{
    float T { get; set; }
}
