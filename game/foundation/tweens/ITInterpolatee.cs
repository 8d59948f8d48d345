/// <summary>Something that a tween drives: a volume, an opacity, a place, a rumble.</summary>
public interface ITInterpolatee
{
    float T { get; set; }
}
