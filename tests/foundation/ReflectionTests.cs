/*
 * Checks the reflection helpers on a small family of types declared at the end of the class:
 * `Tool`, its subclass `Hoe` and `SilverHoe` below that. The expected results list types, fields
 * and a method by name and in order, so any change to this family can change them. Two reference
 * types, `SOInterface` and `InterfaceSO`, are checked as well: they give their object as the
 * wanted type, or null if it doesn't fit.
 */
using System.Reflection;

namespace tovarine.util.tests;

public sealed class ReflectionTests
{
    private static readonly Assembly[] s_assemblies = [typeof(Tool).Assembly];

    private interface ICarried;

    [Fact]
    public void Direct_and_indirect_subclasses_are_found()
    {
        List<Type> subclasses = [];

        ReflectionUtil.ForEachSubclass<Tool>(s_assemblies, subclasses.Add);

        Assert.Equal([typeof(Hoe), typeof(SilverHoe)], subclasses);
        // Takes no assemblies, so it has to find the same types in the same order by itself.
        Assert.Equal(subclasses, ReflectionUtil.GetSubclasses<Tool>());
    }

    /// <summary>
    /// The index is the position among all types of the assembly, not a count of the subclasses
    /// found.
    /// </summary>
    [Fact]
    public void Subclass_is_passed_with_its_index_in_the_assembly() => ReflectionUtil.ForEachSubclass<Tool>(
        s_assemblies, static (index, type) => Assert.Equal(type, s_assemblies[0].GetTypes()[index]));

    /// <summary>
    /// Passes only if the callback never runs; `Hoe` implements the interface and would be reported
    /// otherwise.
    /// </summary>
    [Fact]
    public void Implementation_of_an_interface_is_no_subclass() =>
        ReflectionUtil.ForEachSubclass<ICarried>(s_assemblies, static type => Assert.Fail($"{type} only implements it"));

    [Fact]
    public void Types_with_an_attribute_are_found_even_if_they_inherit_it() =>
        Assert.Equal([typeof(Hoe), typeof(SilverHoe)], ReflectionUtil.GetTypesWithAttribute<MadeOfAttribute>());

    [Fact]
    public void Static_methods_with_an_attribute_are_found()
    {
        (MethodInfo method, MadeOfAttribute attribute) = Assert.Single(ReflectionUtil.GetStaticMethodsWithAttribute<MadeOfAttribute>());

        Assert.Equal(("Sharpen", "stone"), (method.Name, attribute.Material));
    }

    /// <summary>
    /// .NET leaves out private fields of base classes, so they have to be collected from each base
    /// class in turn, the nearest first. With `Tool` as the end, its private `_owner` is missing,
    /// but the public `Price` is still found through `Hoe`.
    /// </summary>
    [Theory]
    [InlineData(typeof(Tool), null, "_owner, Price")]
    [InlineData(typeof(Hoe), null, "_length, Price, _owner")]
    [InlineData(typeof(Hoe), typeof(Tool), "_length, Price")]
    [InlineData(typeof(SilverHoe), null, "Shine, Price, _length, _owner")]
    public void Private_fields_of_base_classes_come_last(Type type, Type? end, string fields) => Assert.Equal(fields, string.Join(", ",
        ReflectionUtil.GetAllFields(type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, end)
            .Select(static field => field.Name)));

    [Fact]
    public void Interface_reference_is_null_if_its_object_has_another_type()
    {
        var hoe = new Hoe();

        Assert.Same(hoe, new SOInterface<ICarried>(hoe).Get());
        Assert.Null(new SOInterface<ICarried>("hoe").Get());
        Assert.Null(default(SOInterface<ICarried>).Get());
        Assert.Null(new SOInterface<Tool>(hoe).Get()); // Tool isn't an interface
    }

    [Fact]
    public void Typed_reference_converts_to_null_if_its_object_has_another_type()
    {
        var hoe = new Hoe();

        Assert.Same(hoe, Convert(new InterfaceSO<ICarried>(hoe)));
        Assert.Null(Convert(new InterfaceSO<ICarried>("hoe")));
        Assert.Null(Convert(default(InterfaceSO<ICarried>)));

        // The compiler finds a conversion to an interface only by a type parameter.
        static T? Convert<T>(InterfaceSO<T> reference) where T : class => reference;
    }

    /// <summary>
    /// `Inherited` is true unless it is set, which is why `SilverHoe` counts as marked through
    /// `Hoe`.
    /// </summary>
    [AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
    private sealed class MadeOfAttribute(string material) : Attribute
    {
        public string Material => material;
    }

#pragma warning disable CS0414, CS0649, IDE0044, IDE0051, IDE0052, CA1823 // used only by reflection
    private class Tool
    {
        /// <summary>
        /// Must stay private: a public field would be found through the subclasses already and move
        /// forward in the expected order.
        /// </summary>
        private int _owner = 1;
        public int Price;
    }

    [MadeOf("iron")]
    private class Hoe : Tool, ICarried
    {
        private int _length = 1;

        [MadeOf("stone")]
        private static void Sharpen() { }
    }

    private sealed class SilverHoe : Hoe
    {
        public int Shine;
    }
#pragma warning restore
}
