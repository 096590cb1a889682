/*
 * Writes a value into the property behind a content field by reflection.
 */
using System.Reflection;

namespace engine;

/// <summary>A field that authors can fill in.</summary>
internal sealed record ContentField(string Name, PropertyInfo Property, bool IsRequired, bool IsNullable)
{
    public Type Type => Property.PropertyType;

    /// <summary>
    /// An exception from the setter arrives unwrapped, so ContentFaults.Attempt can catch it by
    /// type.
    /// </summary>
    public void Set(object target, object? value) => Property.SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null);
}
