using System;

namespace Engine;

/// <summary>The current parameter values of an animator, stored as 4 bytes each.</summary>
internal sealed class ParameterValues
{
    private readonly int[] values;

    public ParameterValues(ControllerPlan plan)
    {
        values = new int[plan.Parameters.Length];
        for (var i = 0; i < values.Length; i++)
        {
            var parameter = plan.Parameters[i];
            values[i] = parameter.kind switch
            {
                ParameterKind.Float => BitConverter.SingleToInt32Bits((float)parameter.defaultValue),
                ParameterKind.Integer => (int)parameter.defaultValue,
                _ => parameter.defaultValue != 0.0 ? 1 : 0,
            };
        }
    }

    /// <summary>A parameter's value as an integer. Bools and triggers are 0 or 1.</summary>
    public ref int this[int index] => ref values[index];

    public float Float(int index) => BitConverter.Int32BitsToSingle(values[index]);
    public void SetFloat(int index, float value) => values[index] = BitConverter.SingleToInt32Bits(value);
}
