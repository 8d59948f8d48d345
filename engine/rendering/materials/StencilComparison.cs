namespace Engine;

/// <summary>How a reference is compared with the mark that a pixel bears.</summary>
public enum StencilComparison
{
    Always,
    Equal,
    NotEqual,
    Less,
    LessOrEqual,
    Greater,
    GreaterOrEqual,
    Never,
}
