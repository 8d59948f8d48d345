using System;

/// <summary>Names the old field whose text has been moved to the marked field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LocalizationMigrationAttribute(string fieldName) : Attribute
{
    public string FieldName => fieldName;
}
