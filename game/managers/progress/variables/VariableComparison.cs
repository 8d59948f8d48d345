/// <summary>
/// Selects the operator for VariableCondition, with the variable's value on the left.
/// </summary>
public enum VariableComparison
{
    IsEqualTo = 0,
    IsNotEqualTo = 1,
    IsLessThan = 2,
    IsGreaterThan = 3,
    IsLessThanOrEqualTo = 4,
    IsGreaterThanOrEqualTo = 5,
}
