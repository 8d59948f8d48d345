namespace Engine;

/// <summary>How the reference value is compared with the stencil value of a pixel.</summary>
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
