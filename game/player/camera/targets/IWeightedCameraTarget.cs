/// <summary>A target that takes only a share of the picture; see <see cref="CombinedCameraTarget"/>.</summary>
public interface IWeightedCameraTarget : ICameraTarget
{
    float Weight { get; }
}
